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

// As large as there is room for, in whole pixels.
function fitFrame() {
  const width = Math.floor(Math.min(innerWidth, (innerHeight * 760) / 700));
  Object.assign(canvas.parentNode.style, { width: `${width}px`, height: `${Math.floor((width * 700) / 760)}px` });
}
addEventListener('resize', fitFrame);
fitFrame();

// The browser keeps its own keys.
for (const type of ['keydown', 'keyup'])
  addEventListener(type, (event) => {
    const isBrowsers = /^(F\d+|Tab|Alt|AltGraph|Control|Meta)$/.test(event.key);
    if (isBrowsers || event.altKey || event.ctrlKey || event.metaKey) event.stopImmediatePropagation();
  }, true);

// Whatever may work a little later is tried again; the last attempt knows that it is the last.
async function insist(attempt) {
  for (let pause = 1; ; pause *= 2) {
    try {
      return await attempt(pause > 8);
    } catch (error) {
      if (pause > 8) throw error;
      console.warn(error);
      await new Promise((later) => setTimeout(later, pause * 1000));
    }
  }
}

const revision = new URL(import.meta.url).search;
const sizes = JSON.parse(document.getElementById('sizes').textContent);
const loaded = {};
const sum = (numbers) => Object.values(numbers).reduce((all, number) => all + number, 0);

async function ask(name) {
  const reply = await fetch(name + revision);
  if (!reply.ok) throw new Error(`${name}: the server answered ${reply.status}`);
  return reply;
}

// The bytes, counted as they come.
async function load(name, reply) {
  const bytes = new Uint8Array(sizes[name]);
  loaded[name] = 0;
  for (const reader = reply.body.getReader(); ; ) {
    const { done, value } = await reader.read();
    if (done) break;
    bytes.set(value, loaded[name]);
    loaded[name] += value.length;
    document.getElementById('progress').value = (sum(loaded) / sum(sizes)) * 0.9;  // then the first pictures
  }
  if (loaded[name] !== bytes.length) throw new Error(`${name}: it isn't all there`);
  return bytes.buffer;
}

const loadData = async () => load('play.data', await ask('play.data'));

// The browser translates it while it comes, whatever its server calls such a file. When it can't, the answer is its
// error: only what didn't arrive is worth another attempt.
async function loadProgram() {
  const reply = await ask('play.wasm');
  const copy = new Response(reply.clone().body, { headers: { 'Content-Type': 'application/wasm' } });
  const program = WebAssembly.compileStreaming(copy).catch((error) => error);
  await load('play.wasm', reply);
  return program;
}

const run = () => new Promise((done, failed) => {
  const script = document.createElement('script');
  document.body.append(Object.assign(script, { src: 'play.js' + revision, onload: done, onerror: failed }));
});

// The server knows a player by what it gave this browser at the first visit. Its answer is what the game is started
// with; where it is there for trials, the page's own parameters come first: ?level=7 is --level 7.
async function openPage(isLast) {
  const origin = new URL('.', location.href).href.slice(0, -1);
  const body = JSON.stringify({ ...readVisitor(), origin, languages: String(navigator.languages) });
  const reply = await fetch('openPage', { method: 'POST', headers: { 'Content-Type': 'application/json' }, body });
  if (!reply.ok) throw new Error(`openPage: the server answered ${reply.status}`);
  const parameters = await reply.json();
  if (!parameters.busy) keepVisitor(parameters);
  else if (!isLast) throw new Error('openPage: there are many new players');  // else the game tells him
  const own = parameters.isTrial === 'true' ? new URLSearchParams(location.search) : [];
  return [...own, ...Object.entries(parameters)].flatMap(([name, value]) => ['--' + name, value]);
}

// Some browsers keep nothing, and some refuse even the question.
function readVisitor() {
  try {
    return JSON.parse(localStorage.getItem('mossquill-visitor'));
  } catch {
    return null;
  }
}

function keepVisitor({ fbid, accessToken }) {
  try {
    localStorage.setItem('mossquill-visitor', JSON.stringify({ fbid, accessToken }));
  } catch {
    tell('This browser keeps nothing for this page: you can play, but what you reach is lost when you leave.');
  }
}

function onFailure() {
  if (window.Module?.calledRun) offerAgain('The game has stopped. What you reached is kept.');
  else tell("This browser can't run Mossquill: it needs WebAssembly with exceptions, and WebGL 2.");
}
addEventListener('error', ({ error }) => error instanceof WebAssembly.RuntimeError && onFailure());

// There is no social network round this page: who likes the game likes it at once, and gifts go by the game's server.
const answers = {
  getGrantedPermissions: ['permissionsCallback', ''],
  requestMissingPermissions: ['permissionsCallback', ''],
  isUserFan: ['likeCallback', false],
  likeMe: ['likeCallback', true],
  postToAWSKinesis: ['awsStatsCallback', {}],
};
for (const [name, [callback, value]] of Object.entries(answers)) window[name] = () => Module[callback]?.(value);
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

// The program's helpers get ready while it still comes.
async function start() {
  const program = insist(loadProgram);
  const [data, parameters] = await Promise.all([loadData, openPage].map(insist));
  window.Module = {
    canvas,
    arguments: ['--build', 'web', ...parameters],
    instantiateWasm(imports, done) {
      const begin = (module) =>
        WebAssembly.instantiate(module, imports).then((instance) => done(instance, module), onFailure);
      program.then(begin, () => {});  // whoever waits for the start says that it didn't come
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
  offerAgain("The game's server doesn't answer. Please try again a little later.");
});
