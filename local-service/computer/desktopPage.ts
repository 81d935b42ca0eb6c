/*
 * Builds the HTML page that shows a desktop in a browser. Pictures arrive over the event stream as
 * JSON lists of marks: arrays are filled rectangles, objects are text. The first picture sizes the
 * canvas and posts "connected"; later ones are painted over it. An error closes the stream for
 * good, where an `EventSource` might otherwise connect again by itself, and posts "disconnected".
 * `fit` keeps the proportions and sets `scale`, which the control script needs to turn clicks into
 * desktop coordinates: a window of 640 by 800 gives min(0.5, 1) = 0.5 and a canvas of 640 by 400.
 */
import { HEIGHT, WIDTH } from "./desktop";

/**
 * Paints what the service sends, and with `control` sends back what is clicked and typed. What it
 * posts to its own window is how an app that has put a script into it learns of the connection.
 */
export const desktopPage = (control: boolean) => `<!doctype html>
<html lang="en">
<head><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>Cloud computer</title><link rel="icon" href="data:,">
<style>
  html, body { height: 100%; margin: 0; overflow: hidden; background: #24382f; touch-action: none; }
  body { display: grid; place-items: center; }
  canvas { display: block; }
  textarea { position: fixed; left: 0; bottom: 0; width: 1px; height: 1px; padding: 0; border: 0;
    opacity: 0; resize: none; font-size: 16px; }
</style></head>
<body><canvas></canvas>${control ? KEYBOARD : ""}
<script>
const canvas = document.querySelector("canvas");
const tell = (value) => postMessage({ action: "connection_state", value }, "*");
let picture;
let scale;

// Until the first picture the canvas keeps the size that says "nothing drawn yet".
function fit() {
  if (!picture) return;
  scale = Math.min(innerWidth / ${WIDTH}, innerHeight / ${HEIGHT});
  const [width, height] = [${WIDTH} * scale, ${HEIGHT} * scale];
  Object.assign(canvas.style, { width: width + "px", height: height + "px" });
  Object.assign(canvas, { width: width * devicePixelRatio, height: height * devicePixelRatio });
  paint();
}

function paint() {
  const pen = canvas.getContext("2d");
  pen.setTransform(canvas.width / ${WIDTH}, 0, 0, canvas.height / ${HEIGHT}, 0, 0);
  pen.textBaseline = "middle";
  for (const mark of picture) {
    if (Array.isArray(mark)) {
      const [color, x, y, w, h, radius = 0] = mark;
      pen.fillStyle = color;
      pen.beginPath();
      pen.roundRect(x, y, w, h, radius);
      pen.fill();
    } else {
      pen.fillStyle = mark.color;
      pen.font = mark.size + "px Menlo, 'DejaVu Sans Mono', 'Roboto Mono', monospace";
      pen.fillText(mark.text, mark.x, mark.y);
    }
  }
}

const stream = new EventSource("/picture");
stream.onmessage = ({ data }) => {
  const isFirst = !picture;
  picture = JSON.parse(data);
  if (isFirst) {
    fit();
    tell("connected");
  } else paint();
};
stream.addEventListener("post", ({ data }) => postMessage(JSON.parse(data), "*"));
stream.onerror = () => {
  stream.close();
  tell("disconnected");
};
addEventListener("resize", fit);
${control ? CONTROL : ""}
</script></body></html>`;

/**
 * A field that is there to receive typing, one pixel in size and fully transparent, since the
 * letters appear in the painted picture instead. The control script looks it up by this id, so
 * both must change together.
 */
const KEYBOARD = `<textarea id="noVNC_keyboardinput" aria-label="Keyboard" autocomplete="off"
  autocapitalize="off" autocorrect="off" spellcheck="false"></textarea>`;

/**
 * Runs inside the page's own script and uses its `canvas` and `scale`. Input that comes while a
 * request is under way waits and goes out as one list with the next. `read` compares the field
 * with what it held before: from the resting two characters, a typed "a" sends the text "a", and
 * Backspace sends one `backspace`. If a composition turns "ni" into "你", two backspaces go out and
 * then "你". The field isn't reset while composing, as that would disturb the composition. The
 * backslashes are doubled so that the escapes reach the page unresolved.
 */
const CONTROL = `
// One request at a time, so that everything arrives in its order.
const inputs = [];
let sending = false;
async function send(input) {
  inputs.push(input);
  if (sending) return;
  sending = true;
  while (inputs.length > 0) {
    const body = JSON.stringify(inputs.splice(0));
    const headers = { "Content-Type": "application/json" };
    // A lost connection also breaks the stream, which tells of it.
    await fetch("/input", { method: "POST", headers, body }).catch(() => {});
  }
  sending = false;
}

const keyboard = document.getElementById("noVNC_keyboardinput");
canvas.addEventListener("click", ({ offsetX, offsetY }) => {
  send({ kind: "click", x: offsetX / scale, y: offsetY / scale });
});
// A tap leaves the phone's keyboard as it is; whoever has a mouse has keys at hand as well.
canvas.addEventListener("mousedown", (event) => event.preventDefault());
canvas.addEventListener("pointerdown", ({ pointerType }) => {
  if (pointerType === "mouse") keyboard.focus();
});

// Phones tell of letters only by what the field holds. It is never empty: Backspace needs something
// to take away.
const REST = "\\u200b\\u200b";
let held;
function rest() {
  keyboard.value = held = REST;
}
function read() {
  const now = keyboard.value;
  let same = 0;
  while (same < held.length && held[same] === now[same]) same += 1;
  for (const _ of held.slice(same)) send({ kind: "backspace" });
  if (now.length > same) send({ kind: "text", text: now.slice(same) });
  held = now;
}
rest();
keyboard.addEventListener("input", ({ isComposing }) => {
  read();
  if (!isComposing) rest();
});
keyboard.addEventListener("compositionend", () => {
  read();
  rest();
});
// Every key belongs to the desktop, Escape too.
addEventListener("keyup", (event) => event.stopPropagation(), true);`;
