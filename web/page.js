// What the page gives the game: its canvas, its program, who plays, and the functions that a social network's page has
// for it.
const canvas = document.getElementById('canvas');
canvas.oncontextmenu = () => false;

const message = document.getElementById('message');
const [text, button] = message.children;
function tell(what, action = 'OK', act = () => (message.hidden = true)) {
  text.textContent = what;
  button.textContent = action;
  button.onclick = act;
  message.hidden = false;
}
const offerAgain = (what) => tell(what, 'Load again', () => location.reload());
const tellAway = () => offerAgain("The game's server doesn't answer. Please try again a little later.");

// As large as there is room for, in whole pixels.
function fitFrame() {
  const width = Math.floor(Math.min(innerWidth, (innerHeight * 760) / 700));
  Object.assign(canvas.parentNode.style, { width: `${width}px`, height: `${Math.floor((width * 700) / 760)}px` });
}
addEventListener('resize', fitFrame);
fitFrame();

// A window that moves to a screen with finer pixels isn't resized.
let density = devicePixelRatio;
setInterval(() => {
  if (density === devicePixelRatio) return;
  density = devicePixelRatio;
  dispatchEvent(new Event('resize'));
}, 1000);

// A full screen's game keeps the shape with which it began: a tablet that is turned leaves it.
screen.orientation?.addEventListener('change', () => document.fullscreenElement && document.exitFullscreen());

// The browser keeps its own keys.
for (const type of ['keydown', 'keyup'])
  addEventListener(type, (event) => {
    const isBrowsers = /^(F\d+|Tab|Alt|AltGraph|Control|Meta)$/.test(event.key);
    if (isBrowsers || event.altKey || event.ctrlKey || event.metaKey) event.stopImmediatePropagation();
  }, true);

// The sum and the size of each file that browsers keep. While a new version is being copied, its address may give an
// old file, or half of the new one: whatever isn't right is asked for again, past what the browser keeps.
const files = JSON.parse(document.getElementById('files').textContent);
const remainders = Int32Array.from({ length: 256 }, (_, byte) => {
  let rest = byte << 24;
  for (let bit = 0; bit < 8; ++bit) rest = (rest << 1) ^ (rest < 0 ? 0x04c11db7 : 0);
  return rest;
});

// By `cksum`.
function sumOf(bytes) {
  let sum = 0;
  for (let i = 0; i < bytes.length; ++i) sum = (sum << 8) ^ remainders[(sum >>> 24) ^ bytes[i]];
  for (let size = bytes.length; size; size >>>= 8) sum = (sum << 8) ^ remainders[(sum >>> 24) ^ (size & 255)];
  return ~sum >>> 0;
}

// Of what the page doesn't know, everything is right.
function isRight(address, bytes) {
  const folder = new URL('.', location.href).href;
  const file = files[new URL(address, folder).href.slice(folder.length).split('?')[0]];
  return !file || sumOf(bytes) === file[0];
}

// Whatever may work a little later is tried again; the last attempt knows that it is the last.
async function insist(attempt) {
  for (let pause = 1; ; pause *= 2) {
    try {
      return await attempt({ cache: pause > 1 ? 'reload' : 'default', isLast: pause > 8 });
    } catch (error) {
      if (pause > 8) throw error;
      console.warn(error);
      await new Promise((later) => setTimeout(later, pause * 1000));
    }
  }
}

const revision = new URL(document.querySelector('[rel=preload]').href).search;
const program = ['play.js', 'play.wasm', 'play.data'];
const loaded = {};
const sum = (numbers) => numbers.reduce((all, number) => all + number, 0);

async function ask(name, { cache }) {
  const reply = await fetch(name + revision, { cache });
  if (!reply.ok) throw new Error(`${name}: the server answered ${reply.status}`);
  return reply;
}

// The bytes, counted as they come.
async function load(name, reply) {
  const bytes = new Uint8Array(files[name][1]);
  loaded[name] = 0;
  for (const reader = reply.body.getReader(); ; ) {
    const { done, value } = await reader.read();
    if (done) break;
    bytes.set(value, loaded[name]);
    loaded[name] += value.length;
    const part = sum(Object.values(loaded)) / sum(program.map((name) => files[name][1]));
    document.getElementById('progress').value = part * 0.9;  // then the first pictures
  }
  if (!isRight(name, bytes)) throw new Error(`${name}: this is another version, or not all of it`);
  return bytes.buffer;
}

const loadData = async (attempt) => load('play.data', await ask('play.data', attempt));

// The browser translates it while it comes, whatever its server calls such a file. When it can't, the answer is its
// error: only what didn't arrive is worth another attempt.
async function loadProgram(attempt) {
  const reply = await ask('play.wasm', attempt);
  const copy = new Response(reply.clone().body, { headers: { 'Content-Type': 'application/wasm' } });
  const program = WebAssembly.compileStreaming(copy).catch((error) => error);
  await load('play.wasm', reply);
  return program;
}

// Once it is right, the browser has it.
async function run(attempt) {
  await load('play.js', await ask('play.js', attempt));
  await new Promise((done, failed) => {
    const script = document.createElement('script');
    document.body.append(Object.assign(script, { src: 'play.js' + revision, onload: done, onerror: failed }));
  });
}

// The server knows a player by what it gave this browser at the first visit.
async function askWhoPlays() {
  const origin = new URL('.', location.href).href.slice(0, -1);
  const body = JSON.stringify({ ...readVisitor(), origin, languages: String(navigator.languages) });
  const reply = await fetch('openPage', { method: 'POST', headers: { 'Content-Type': 'application/json' }, body });
  if (!reply.ok) throw new Error(`openPage: the server answered ${reply.status}`);
  return reply.json();
}

// Its answer is what the game is started with; where it is there for trials, the page's own parameters come first:
// ?level=7 is --level 7. A server that hangs may still answer: the player is told, and the page goes on waiting.
async function openPage({ isLast }) {
  const patience = setTimeout(tellAway, 15_000);
  const parameters = await askWhoPlays().finally(() => clearTimeout(patience));
  message.hidden = true;
  if (!parameters.busy) keepVisitor(parameters);
  else if (!isLast) throw new Error('openPage: there are many new players');  // else the game tells him
  const own = parameters.isTrial === 'true' ? new URLSearchParams(location.search) : [];
  return [...own, ...Object.entries(parameters)].flatMap(([name, value]) => ['--' + name, value]);
}

// Some browsers keep nothing, and some refuse even the question.
function read(name) {
  try {
    return JSON.parse(localStorage.getItem(name));
  } catch {
    return null;
  }
}
// False where the browser refuses its store. Where that is merely full, the server's cookie still knows the player.
function keep(name, value) {
  try {
    localStorage.setItem(name, JSON.stringify(value));
    return true;
  } catch (error) {
    return error.name !== 'SecurityError';
  }
}

const readVisitor = () => read('mossquill-visitor');
function keepVisitor({ fbid, accessToken }) {
  if (!keep('mossquill-visitor', { fbid, accessToken }))
    tell('This browser keeps nothing for this page: you can play, but what you reach is lost when you leave.');
}

function onFailure() {
  if (window.Module?.calledRun) offerAgain('The game has stopped. What you reached is kept.');
  else offerAgain("Mossquill can't run here. Please update the browser, or turn on hardware acceleration in it.");
}
addEventListener('error', ({ error }) => error instanceof WebAssembly.RuntimeError && onFailure());

// There is no social network round this page: who likes the game likes it at once, and isn't asked again; gifts go by
// the game's server.
const answers = {
  getGrantedPermissions: ['permissionsCallback', ''],
  requestMissingPermissions: ['permissionsCallback', ''],
  isUserFan: ['likeCallback', read('mossquill-liked') === true],
  postToAWSKinesis: ['awsStatsCallback', {}],
};
for (const [name, [callback, value]] of Object.entries(answers)) window[name] = () => Module[callback]?.(value);
window.likeMe = () => {
  Module.likeCallback?.(true);
  keep('mossquill-liked', true);
};
// The server remembers the passwords of a player's ten latest tabs. An older tab needs a new one; where the browser has
// another player by now, the tab follows.
window.renewPassword = async (userId) => {
  const { fbid, servicesHash, busy } = await askWhoPlays();
  if (busy) return;
  fbid === userId ? Module.passwordCallback(servicesHash) : location.reload();
};
window.Zrn_invite_js = () => {};
window.Zrn_send_gifts_js = (gift, friends) => {
  const { fbid: userId, accessToken: token } = readVisitor() ?? {};
  const form = { userId, token, to: JSON.stringify(friends), data: JSON.stringify({ data: { gift } }) };
  fetch('sendRequest', { method: 'POST', body: new URLSearchParams(form) }).catch(console.error);
};
// Nobody wants to hear a page that he doesn't see.
document.addEventListener('visibilitychange', () => {
  const sound = window.Module?.SDL2?.audioContext;
  if (sound) document.hidden ? sound.suspend() : sound.resume();
});
window.hideCover = () => (document.getElementById('cover').hidden = true);
window.tellMissing = () => offerAgain("Some of the game's pictures didn't come. Please try again.");

// The program's helpers get ready while it still comes.
async function start() {
  const program = insist(loadProgram);
  const [data, parameters] = await Promise.all([loadData, openPage].map(insist));
  window.Module = {
    canvas,
    isRight,
    arguments: ['--build', 'web', ...parameters],
    instantiateWasm(imports, done) {
      const begin = (module) =>
        WebAssembly.instantiate(module, imports).then((instance) => done(instance, module), onFailure);
      program.then(begin, () => {});  // `start` waits for the program too, and tells when it didn't come
      return {};
    },
    getPreloadedPackage: () => data,
    onAbort: onFailure,
  };
  await Promise.all([insist(run), program]);
}

if (!window.WebAssembly || !document.createElement('canvas').getContext('webgl2')) onFailure();
else start().catch((error) => {
  console.error(error);
  tellAway();
});
