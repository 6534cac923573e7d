// Opens the built page in a browser without a window and plays with it: node check.js [picture.png]
import { createReadStream, existsSync, statSync } from 'node:fs';
import { createServer } from 'node:http';
import { dirname, extname, join, normalize } from 'node:path';
import { fileURLToPath } from 'node:url';
import { chromium } from 'playwright-core';

const project = join(dirname(fileURLToPath(import.meta.url)), '..');
const site = join(project, 'build/web');
const pack = join(project, 'build/release');
const types = { '.html': 'text/html', '.js': 'text/javascript', '.wasm': 'application/wasm' };

const server = createServer((request, response) => {
  const path = normalize(decodeURIComponent(new URL(request.url, 'http://page').pathname));
  const file = join(path.startsWith('/assets/') ? pack : site, path === '/' ? 'index.html' : path);
  if (!existsSync(file) || !statSync(file).isFile()) return response.writeHead(404).end();
  response.writeHead(200, { 'Content-Type': types[extname(file)] ?? 'application/octet-stream' });
  createReadStream(file).pipe(response);
});
await new Promise((listening) => server.listen(0, '127.0.0.1', listening));

const browser = await chromium.launch({ executablePath: process.env.CHROMIUM ?? '/usr/bin/chromium' });
try {
  await play(await browser.newPage({ viewport: { width: 760, height: 700 } }));
  console.log('The page works.');
} finally {
  await browser.close();
  server.close();
}

async function play(page) {
  const says = (text) => page.waitForEvent('console', { predicate: (line) => line.text().includes(text), timeout: 30000 });
  const title = () => page.screenshot({ clip: { x: 180, y: 170, width: 400, height: 70 } });
  page.on('pageerror', (error) => { throw error; });

  const ready = says('ready');
  const start = Date.now();
  await page.goto(`http://127.0.0.1:${server.address().port}/`);
  await ready;
  console.log(`first picture after ${Date.now() - start} ms`);
  await page.waitForTimeout(1500);  // the panel has slid in
  const before = await title();

  for (const press of [1, 2]) {
    const pressed = says(`Pressed: ${press}`);
    await page.mouse.click(380, 475, { delay: 60 });
    await pressed;
  }

  const restored = says('restored');
  await page.evaluate(async () => {
    const loss = document.getElementById('canvas').getContext('webgl2').getExtension('WEBGL_lose_context');
    loss.loseContext();
    await new Promise((later) => setTimeout(later, 300));
    loss.restoreContext();
  });
  await restored;
  await page.waitForTimeout(500);
  await page.screenshot({ path: process.argv[2] ?? join(project, 'build/web/page.png') });
  if (!before.equals(await title())) throw new Error('the picture is another one after a lost graphics context');
}
