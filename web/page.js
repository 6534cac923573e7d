// What the page gives the game: its canvas, who plays, and the functions that a social network's page has for it.
const canvas = document.getElementById('canvas');
canvas.oncontextmenu = () => false;

const message = document.getElementById('message');
const tell = (text) => (message.textContent = text);
message.onclick = () => tell('');

// 760 by 700, or as much as there is room for, in whole pixels.
function fitFrame() {
  const width = Math.floor(Math.min(760, innerWidth, (innerHeight * 760) / 700));
  Object.assign(canvas.parentNode.style, { width: `${width}px`, height: `${Math.floor((width * 700) / 760)}px` });
}
addEventListener('resize', fitFrame);
fitFrame();

// The browser keeps its own keys, such as the one that loads the page anew.
addEventListener('keydown', (event) => {
  if (event.metaKey || (event.ctrlKey && !event.shiftKey) || /^F\d/.test(event.key)) event.stopImmediatePropagation();
}, true);

window.Module = {
  canvas,
  arguments: ['--build', 'web'],
  preRun: [() => {
    addRunDependency('player');
    openPage().then(() => removeRunDependency('player'), (error) => {
      console.error(error);
      tell("The game's server doesn't answer. Please load the page again a little later.");
    });
  }],
  onAbort: onFailure,
};

function onFailure() {
  if (Module.calledRun) tell('The game has stopped. Please load the page again: what you reached is kept.');
  else tell("This browser can't run Mossquill: it needs WebAssembly with exceptions, and WebGL 2.");
}
addEventListener('error', ({ error }) => error instanceof WebAssembly.RuntimeError && onFailure());

// The server knows a player by what it gave this browser at the first visit. Its answer is what the game is started
// with, after the page's own parameters: ?level=7 is --level 7.
async function openPage() {
  const visitor = { ...readVisitor(), origin: location.origin };
  const reply = await fetch('openPage', { method: 'POST', body: new URLSearchParams(visitor) });
  if (!reply.ok) throw new Error(`openPage: the server answered ${reply.status}`);
  const parameters = await reply.json();
  keepVisitor(parameters);
  for (const [name, value] of [...new URLSearchParams(location.search), ...Object.entries(parameters)])
    Module.arguments.push('--' + name, value);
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

// In this page nobody has friends, and who likes the game likes it at once.
const answers = {
  getGrantedPermissions: ['permissionsCallback', ''],
  requestMissingPermissions: ['permissionsCallback', ''],
  isUserFan: ['likeCallback', false],
  likeMe: ['likeCallback', true],
  postToAWSKinesis: ['awsStatsCallback', {}],
};
for (const [name, [callback, value]] of Object.entries(answers)) window[name] = () => Module[callback]?.(value);
for (const name of ['Zrn_invite_js', 'Zrn_send_gifts_js']) window[name] = () => {};

if (!window.WebAssembly || !document.createElement('canvas').getContext('webgl2')) onFailure();
else document.body.append(Object.assign(document.createElement('script'), { src: 'play.js' }));
