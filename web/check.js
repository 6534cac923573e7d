// Plays the page's first level in a browser without a window. The server goes away meanwhile, and still has to know
// of the win later:
//   node check.js SERVE [picture.png]    SERVE is the program that hands the page out
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { cpSync, mkdtempSync, readdirSync, rmSync, statSync, truncateSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { chromium } from 'playwright-core';

const built = join(dirname(fileURLToPath(import.meta.url)), '../build/page');
const [, , serve, picture = join(built, '../page.png')] = process.argv;

const patience = 600_000;  // milliseconds: only what hangs gets there, however busy the machine
const folder = mkdtempSync(join(tmpdir(), 'site-')), players = join(folder, 'players'), site = join(folder, 'page');
let server;
async function startServer(port = '0') {
  const options = ['--port', port, '--folder', players, '--page', site];
  server = spawn(serve, options, { stdio: ['ignore', 'pipe', 'inherit'] });
  return String((await once(server.stdout, 'data'))[0]).trim();
}
async function endServer() {
  if (server.exitCode !== null || server.signalCode) return;
  server.kill();
  await once(server, 'exit');
}

const executablePath = process.env.CHROMIUM ?? '/usr/bin/chromium';
const browser = await chromium.launch({ executablePath, timeout: patience });
try {
  const address = await startServer();
  await comeWhileItIsCopied(await newPage(), address);
  await check(await newPage(), address);
  console.log('The page works.');
} finally {
  await browser.close();
  await endServer();
  rmSync(folder, { recursive: true });
}

async function newPage() {
  const page = await browser.newPage({ viewport: { width: 1366, height: 768 } });
  page.setDefaultTimeout(patience);
  return page;
}

async function check(page, address) {
  const errors = [];
  page.on('pageerror', (error) => errors.push(error.stack));
  page.on('console', (line) => {
    // The server, while it is away. Newer compilers tell the game's own warnings as errors.
    const isMissed = /ERR_CONNECTION_REFUSED|^warning /.test(line.text());
    if (line.type() === 'error' && !isMissed) errors.push(`${line.text()} ${line.location().url}`);
  });

  const start = Date.now();
  const report = (what) => console.log(`${what} after ${((Date.now() - start) / 1000).toFixed(1)} s`);
  await page.goto(address);
  await until(page, (game) => game.screen !== undefined);
  report('first picture');
  await until(page, (game) => game.slots);
  report('first level');
  await until(page, (game) => game.playing);

  for (const isFull of [true, false]) await switchScreen(page, isFull);
  await loseGraphics(page);
  if (errors.length) throw new Error(`The page's console has errors:\n${errors.join('\n')}`);

  await endServer();
  await playLevel(page);
  await page.screenshot({ path: picture });
  await startServer(new URL(address).port);

  await page.reload();
  const again = await until(page, (game) => game.completedLevel > 0, 'the won level is forgotten');
  if (again.completedLevel !== 1) throw new Error(`one level was won, not ${again.completedLevel}`);
  if (errors.length) throw new Error(`The page's console has errors:\n${errors.join('\n')}`);
}

// A new version's page is there before the other files are whole. When they are, the game begins, whatever the browser
// has kept.
async function comeWhileItIsCopied(page, address) {
  cpSync(built, site, { recursive: true });
  const own = ['index.html', 'page.js'];
  for (const name of readdirSync(site, { recursive: true }))
    if (!own.some((whole) => name.startsWith(whole)) && statSync(join(site, name)).isFile())
      truncateSync(join(site, name), statSync(join(site, name)).size >> 1);
  const refusal = page.waitForEvent('console', (line) => line.text().includes('not all of it'));
  await page.goto(address);
  await refusal;
  cpSync(built, site, { recursive: true });
  await until(page, (game) => game.playing);
  await page.close();
}

// The game's state, once it is as wanted. Lessons are closed as they come.
async function until(page, isWanted, complaint = 'the game goes no further') {
  let game;
  for (const end = Date.now() + patience; Date.now() < end; await page.waitForTimeout(50)) {
    game = await page.evaluate(() => JSON.parse(window.Module?.calledRun ? UTF8ToString(Module._gameState()) : '{}'));
    const lesson = game.nodes?.skipButton ?? game.nodes?.tutorialBox;
    if (lesson) await click(page, lesson);
    else if (isWanted(game)) return game;
  }
  throw new Error(`${complaint}: ${JSON.stringify(game).slice(0, 1000)}`);
}

// A place is a part of the game's canvas.
async function click(page, [x, y]) {
  const canvas = await page.locator('canvas').boundingBox();
  await page.mouse.click(canvas.x + x * canvas.width, canvas.y + y * canvas.height, { delay: 30 });
}

// Presses a button of the game's, once it has come to rest.
async function press(page, name) {
  let last;
  const rests = ({ nodes }) => String(nodes[name]) === last || ((last = String(nodes[name])), false);
  const { nodes } = await until(page, (game) => game.nodes[name] && rests(game), `no ${name} to press`);
  await click(page, nodes[name]);
}

async function switchScreen(page, isFull) {
  await press(page, 'settingsButton');
  await press(page, 'fullScreenButton');
  await page.waitForFunction((isFull) => !!document.fullscreenElement === isFull, isFull);
  const { nodes } = await until(page, (game) => game.playing);
  if (nodes.okButton) throw new Error('the press that switches the screen presses a button there');
}

// Browsers take a page's graphics memory away when they need it. The game then fills it again: a screen without
// pictures would make a much smaller file.
async function loseGraphics(page) {
  const before = (await page.screenshot()).length;
  await page.evaluate(async () => {
    const loss = document.getElementById('canvas').getContext('webgl2').getExtension('WEBGL_lose_context');
    loss.loseContext();
    await new Promise((later) => setTimeout(later, 300));
    loss.restoreContext();
  });
  for (const end = Date.now() + patience; (await page.screenshot()).length < 0.8 * before; await page.waitForTimeout(200))
    if (Date.now() > end) throw new Error('the pictures are gone with the graphics memory');
}

async function playLevel(page) {
  const { slots } = await until(page, (game) => game.playing);
  // Two pieces that change places are in no slot.
  const isReady = (game) => game.playing && game.takesSwaps && game.slots.length === slots.length;
  for (let refused = 0; refused < 20; ) {
    const game = await until(page, (game) => game.completedLevel || isReady(game));
    if (game.completedLevel) return;
    for (const slot of bestSwap(game)) await click(page, slot.at);
    const soon = Date.now() + 5000;  // a lesson may come first and take the clicks: then the swap is made again
    const isDone = (now) => now.completedLevel || now.movesLeft !== game.movesLeft || Date.now() > soon;
    refused = (await until(page, isDone)).movesLeft === game.movesLeft ? refused + 1 : 0;
  }
  throw new Error('swaps do nothing');
}

// The two neighbours whose swap makes the longest lines; those of a goal count double.
function bestSwap({ slots, wantedColors }) {
  const colors = new Map(slots.map((slot) => [`${slot.row},${slot.column}`, slot.color]));
  const run = (color, row, column, down, right) =>
    colors.get(`${row + down},${column + right}`) === color ? 1 + run(color, row + down, column + right, down, right) : 0;
  const made = (color, row, column) =>
    [[1, 0], [0, 1]].reduce((sum, [down, right]) => {
      const length = run(color, row, column, down, right) + run(color, row, column, -down, -right);
      return length < 2 ? sum : sum + length * (wantedColors.includes(color) ? 2 : 1);
    }, 0);
  let best = { value: 0 };
  for (const a of slots)
    for (const b of slots) {
      if (b.row - a.row + b.column - a.column !== 1 || b.row < a.row || b.column < a.column) continue;
      colors.set(`${a.row},${a.column}`, b.color).set(`${b.row},${b.column}`, a.color);
      const value = made(b.color, a.row, a.column) + made(a.color, b.row, b.column);
      colors.set(`${a.row},${a.column}`, a.color).set(`${b.row},${b.column}`, b.color);
      if (value > best.value) best = { value, swap: [a, b] };
    }
  return best.swap;
}
