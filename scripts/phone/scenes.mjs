// What is played, and how. Every game and mini-app is found by its folder; it stands below only if it needs other hands than `anyHand`.
import { existsSync, readdirSync } from 'node:fs';
import { fileURLToPath } from 'node:url';

// --- Hands ---------------------------------------------------------------------------------------------------------------------
// They are called before each frame `i`, with `touch('down' | 'move' | 'up', finger, x, y)`, the play area, and what else a person
// can do: `press('a label')`, `write('a text')`, `shake()`. They are carried over as text, so they can use nothing from here.

/** Begins, then taps somewhere and pulls something somewhere else, once a second. */
const anyHand = (i, touch, { width, height }, { press }) => {
  if (i === 0) press('Begin');
  const n = Math.floor(i / 60);
  const place = (k) => ({ x: width * (0.1 + 0.8 * ((k * 0.618) % 1)), y: height * (0.2 + 0.65 * ((k * 0.381) % 1)) });
  const [tap, from, to] = [place(3 * n), place(3 * n + 1), place(3 * n + 2)];
  if (i % 60 === 0) touch('down', 2, tap.x, tap.y);
  if (i % 60 === 4) touch('up', 2, tap.x, tap.y);
  const t = ((i % 60) - 10) / 40;
  const way = { dx: t * (to.x - from.x), dy: t * (to.y - from.y), vx: to.x - from.x, vy: to.y - from.y };
  if (t >= 0 && t <= 1) touch(t === 0 ? 'down' : t === 1 ? 'up' : 'move', 1, from.x + way.dx, from.y + way.dy, way);
};

/** Draws on and on, in loops over the middle of the screen. */
const drawing = (i, touch, { width, height }) => {
  const t = i / 60;
  const x = width * (0.5 + 0.36 * Math.sin(2.1 * t));
  const y = height * (0.5 + 0.22 * Math.sin(3.3 * t + 1));
  if (i % 120 === 0) touch('down', 1, x, y);
  else if (i % 120 === 118) touch('up', 1, x, y);
  else if (i % 120 < 118) touch('move', 1, x, y);
};

/** Drops a fruit three times a second, and shakes the bowl now and then. */
const dropping = (i, touch, { width, height }, { shake }) => {
  const x = width * (0.2 + 0.6 * ((Math.floor(i / 20) * 0.618) % 1));
  if (i % 20 === 0) touch('down', i, x, 0.3 * height);
  if (i % 20 === 4) touch('up', i - 4, x, 0.3 * height);
  if (i % 200 === 199) shake();
};

/** Cuts three times a second, then rests. */
const chopping = (i, touch, { width, height }) => {
  const n = Math.floor(i / 20);
  if (n % 30 > 9) return;
  const x = width * (0.3 + 0.4 * ((n * 0.618) % 1));
  if (i % 20 === 0) touch('down', 1, x, 0.66 * height);
  if (i % 20 === 4) touch('up', 1, x, 0.66 * height);
};

/** Shakes a star out of the jar, reads it and puts it back. */
const shaking = (i, _touch, _area, { shake, press }) => {
  if (i % 240 === 0) shake();
  if (i % 240 === 180) press('Put it back');
};

/** Writes a worry and keeps a finger on the paper until it is gone. */
const burning = (i, touch, { width, height }, { write, press }) => {
  if (i === 0) write('What if the deadline slips and everybody is angry with me, and then the next one slips too?');
  if (i === 5) press("I'm ready");
  if (i === 90) touch('down', 1, width / 2, height / 2);
  if (i > 90) touch('move', 1, width / 2 + 40 * Math.sin(i / 20), height / 2);
};

/** Pours the slime out, then tears lumps off it, one after the other. */
const tearing = (i, touch, { width, height }) => {
  const [jarX, jarY, x, y] = [0.26 * width, 0.46 * height, 0.58 * width, 0.6 * height];
  if (i === 0) touch('down', 1, jarX, jarY);
  if (i === 10) touch('move', 1, jarX, jarY - 140);
  if (i === 260) touch('up', 1, jarX, jarY - 140);
  const [n, t] = [Math.floor((i - 300) / 70), ((i - 300) % 70) / 50];
  if (i < 300 || t > 1) return;
  const far = t * 190;
  touch(t === 0 ? 'down' : t === 1 ? 'up' : 'move', 1, x + far * Math.cos(2.4 * n), y + 0.7 * far * Math.sin(2.4 * n));
};

/** Switches the lamp on, waits until its wax is warm, and then leads a finger through it. */
const warming = (i, touch, { width, height }) => {
  const [x, y] = [width / 2, 0.765 * height];
  if (i === 2) touch('down', 1, x, y);
  if (i === 6) touch('up', 1, x, y);
  const t = i / 60;
  const way = [x + 70 * Math.sin(0.7 * t), 0.42 * height + 90 * Math.sin(0.4 * t)];
  if (i === 5400) touch('down', 2, ...way);
  if (i > 5400) touch('move', 2, ...way);
};

/** Strikes the glass, sometimes hard, then warms what lies there for three seconds. */
const smashing = (i, touch, { width, height }) => {
  const n = Math.floor(i / 30);
  const rests = n % 20 > 13;
  const [x, y] = [width * (0.2 + 0.6 * ((n * 0.618) % 1)), height * (0.24 + 0.46 * ((n * 0.381) % 1))];
  if (i % 30 === 0 && n % 20 < 15) touch('down', 1, x, y);
  if (rests ? i % 600 === 599 : i % 30 === (n % 3 ? 5 : 28)) touch('up', 1, x, y);
};

/** Draws a dozen rockets, and then lights the fuse of all of them. */
const celebrating = (i, touch, { width, height }) => {
  const n = Math.floor(i / 80);
  const t = (i % 80) / 20;
  const [x, y] = [width * (0.5 + 0.3 * Math.sin(2 * n + 6 * t)), height * (0.3 + 0.12 * Math.cos(n + 6 * t))];
  if (n < 13 && t <= 1) touch(t === 0 ? 'down' : t === 1 ? 'up' : 'move', 1, x, y);
  if (i === 1400) touch('down', 1, 0.3 * width, 0.96 * height);
  if (i === 1404) touch('up', 1, 0.3 * width, 0.96 * height);
};

// --- Scenes --------------------------------------------------------------------------------------------------------------------

const thanks = Array.from({ length: 150 }, (_, n) => ({ id: `n${n}`, at: 1e12 + n, text: `A good thing, number ${n}` }));

/** `saved` is what a scene has kept, by key, so that it is as full as it gets; `warm` frames are played before any is counted. */
const PLAYED = {
  'sand-cutting': { hands: chopping, warm: 150 },
  bloom: { hands: drawing },
  'bubble-wrap': { hands: drawing },
  fireworks: { hands: celebrating, warm: 2400 },
  'fruit-merge': { hands: dropping, warm: 900 },
  'glass-smash': { hands: smashing, warm: 10 },
  'lava-lamp': { hands: warming, warm: 5400 },
  'magna-doodle': { hands: drawing },
  'mandala-draw': { hands: drawing, warm: 3000 },
  'paper-plane': { hands: drawing },
  'pop-it': { hands: drawing },
  slime: { hands: tearing, warm: 300 },
  'soap-cutting': { hands: drawing },
  watercolor: { hands: drawing },
  'window-cleaning': { hands: drawing },
  'zen-garden': { hands: drawing },
  'zen-snake': { hands: drawing },
  aquarium: { saved: { aquarium: { counts: { neon: 16, guppy: 6, clown: 4, gold: 4, angel: 4, betta: 1, tang: 4 } } } },
  'cozy-window': { hands: drawing },
  'gratitude-jar': { hands: shaking, saved: { journal: { gratitude: thanks } } },
  'koi-pond': { saved: { 'koi-pond': { count: 12 } } },
  'northern-lights': { hands: drawing },
  'star-gazing': { hands: drawing },
  'worry-burn': { hands: burning, warm: 100 },
};

const root = fileURLToPath(new URL('../../', import.meta.url));
const scenesIn = (folder) =>
  readdirSync(root + folder)
    .map((id) => ({ id, file: `${folder}/${id}/index.tsx`, hands: anyHand, warm: 600, saved: {}, ...PLAYED[id] }))
    .filter(({ file }) => existsSync(root + file));

const games = scenesIn('src/engine/games').map((scene) => ({ ...scene, isGame: true }));
const miniApps = ['breathing', 'meditation', 'mind', 'sleep'].flatMap((family) => scenesIn(`src/mini-apps/${family}`));
export const SCENES = [...games, ...miniApps];
