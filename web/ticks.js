// Keeps the game going while its page is hidden.
setInterval(() => postMessage(0), 250);
