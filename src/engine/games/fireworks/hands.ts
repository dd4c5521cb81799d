import { clamp, hash01 } from '@/kit/numbers/random';
import { bloomOf, compose, DOZEN, type Figure, type Flight, FUSE_SECONDS, inkOf, MIDDLE, MOST, type Pen, type Show } from './show';
import { joins } from './stars';

const STEP = 5.5;
/** Points of a line after which it is heard again. */
const HEARD = 30;
/** Whoever flings lines at the sky draws no figure of several: each is a rocket. */
const FLUNG = 0.1;
/** Above the roofs. */
const LOWEST = 230;
/** A line shorter than this is a tap. */
const TAP = 26;
/** Of the fuse by the houses: a finger below this height, left of the rockets, means it. */
const GROUND = 74;

/** Whether what goes up now belongs to the evening, and will be seen again in its finale. */
const counts = ({ finale }: Show) => {
  'worklet';
  return !finale || finale.phase === 'ready';
};

function addDot(show: Show, x: number, y: number) {
  'worklet';
  const { drawing } = show;
  if (!drawing) return;
  const { xs, ys } = drawing.figure;
  xs.push(x);
  ys.push(y);
  if (xs.length < MOST * 2) return;
  // A long line keeps every second dot, and goes on with wider steps.
  const half = xs.length / 2;
  for (let i = 0; i < half; i++) {
    xs[i] = xs[2 * i];
    ys[i] = ys[2 * i];
  }
  xs.length = half;
  ys.length = half;
  drawing.step *= 2;
}

/** A stroke belongs to the last one if it begins on it, or right beside it. */
function beside({ x, y, xs, ys }: Figure, atX: number, atY: number) {
  'worklet';
  for (let i = 0; i < xs.length; i++) if (Math.hypot(x + xs[i] - atX, y + ys[i] - atY) < 90) return true;
  return false;
}

/** The fuse lies ready by the houses once a dozen have gone up. */
export function lightFuse(show: Show) {
  'worklet';
  if (show.finale?.phase !== 'ready') return;
  show.tonight = show.tonight.slice(-DOZEN);
  show.dots = -1;
  show.finale = { phase: 'burning', since: 0, cues: compose(show.tonight, show.high, show.seed), next: 0 };
  show.events.push({ what: 'hiss', x: -60, size: 2 });
}

/** A finger on the sky begins a line, or adds one, as long as the last one's light still runs down. */
export function touchSky(show: Show, id: number, screenX: number, screenY: number) {
  'worklet';
  const { place, finale } = show;
  const x = (screenX - place.x) / place.scale;
  const y = (place.y - screenY) / place.scale;
  show.idle = 0;
  if (finale?.phase === 'over') return;
  if (finale?.phase === 'ready' && y < GROUND) return lightFuse(show);
  // who wants to go to bed as well
  if (finale?.phase === 'bedtime') finale.since += 2.5;
  const waiting = show.flights.find(
    ({ phase, figure }) => phase === 'fuse' && !figure.round && figure.wild < FLUNG && beside(figure, x, y),
  );
  if (!show.drawing && waiting && counts(show)) {
    const { figure } = waiting;
    show.flights.splice(show.flights.indexOf(waiting), 1);
    show.tonight.pop();
    const { x: midX, y: midY } = figure;
    const again = { ...figure, x: 0, y: 0, xs: figure.xs.map((one) => one + midX), ys: figure.ys.map((one) => one + midY) };
    show.drawing = { figure: again, step: STEP, length: TAP, since: 0, pens: [], back: again.xs.length, ran: waiting.since };
  }
  show.drawing ??= {
    figure: { x: 0, y: 0, xs: [], ys: [], ink: inkOf(show.tonight.length + show.evening), wild: 0, round: false, bloom: 0 },
    step: STEP,
    length: 0,
    since: 0,
    pens: [],
    back: 0,
    ran: 0,
  };
  show.drawing.pens.push({ id, x, y, left: 0, told: 0 });
  addDot(show, x, y);
}

export function drawSky(show: Show, id: number, screenX: number, screenY: number) {
  'worklet';
  const { drawing, place } = show;
  const pen = drawing?.pens.find((one) => one.id === id);
  if (!drawing || !pen) return;
  const x = (screenX - place.x) / place.scale;
  const y = (place.y - screenY) / place.scale;
  show.idle = 0;
  const far = Math.hypot(x - pen.x, y - pen.y);
  drawing.length += far;
  pen.told += far;
  if (pen.told > HEARD) {
    pen.told = 0;
    show.events.push({ what: 'draws', pace: clamp(0.25 + drawing.length / Math.max(0.3, drawing.since) / 1200, 0.25, 0.8) });
  }
  for (let gone = drawing.step - pen.left; gone <= far; gone += drawing.step) {
    addDot(show, pen.x + ((x - pen.x) * gone) / far, pen.y + ((y - pen.y) * gone) / far);
  }
  pen.left = (pen.left + far) % drawing.step;
  pen.x = x;
  pen.y = y;
}

function centre(figure: Figure) {
  'worklet';
  const { xs, ys } = figure;
  figure.x = (Math.min(...xs) + Math.max(...xs)) / 2;
  figure.y = (Math.min(...ys) + Math.max(...ys)) / 2;
  for (let i = 0; i < xs.length; i++) {
    xs[i] -= figure.x;
    ys[i] -= figure.y;
  }
}

export function flightOf(show: Show, figure: Figure): Flight {
  'worklet';
  const { x, y } = figure;
  const number = Math.floor(1000 * hash01(show.seconds + show.seed));
  return {
    figure,
    phase: 'fuse',
    // who only taps has drawn nothing that could run down first, and sees it burst within a second
    since: figure.round ? FUSE_SECONDS - 0.08 : 0,
    climbs: figure.round ? 0.5 + y / 2300 : 0.8 + y / 1500,
    lasts: 4.4 - 0.8 * figure.wild,
    hangs: 0.5,
    number,
    thundered: 0,
    strays: false,
    joins: -1,
    still: show.still,
    x,
    y,
    size: 1,
  };
}

/** Once in an evening one rocket has its own way. */
const strays = ({ tonight, evening }: Show, { round }: Figure) => {
  'worklet';
  return !round && tonight.length === 7 + (evening % 3);
};

function send(show: Show, figure: Figure) {
  'worklet';
  if (counts(show)) show.tonight.push(figure);
  const flight = flightOf(show, figure);
  if (show.dots >= 0 && joins(show.patterns[show.dots], figure.x, figure.y, figure.xs, figure.ys)) flight.joins = show.dots;
  else if (!show.still && counts(show) && strays(show, figure)) {
    flight.strays = true;
    flight.climbs = 2.6;
    flight.x = clamp(-0.6 * figure.x, -140, 110);
    flight.y = Math.max(LOWEST + 20, 0.62 * figure.y);
  }
  show.flights.push(flight);
  show.events.push({ what: 'hiss', x: 0, size: 1 });
}

/** The last finger gone, the line's light runs down into the rocket. */
export function leaveSky(show: Show, id: number) {
  'worklet';
  const { drawing } = show;
  if (!drawing) return;
  const pens = drawing.pens.filter((pen: Pen) => pen.id !== id);
  const pen = drawing.pens.find((one) => one.id === id);
  // The dot on an i.
  if (pen?.left === 0 && drawing.length >= TAP) for (let i = 0; i < 6; i++) addDot(show, pen.x + 5 * Math.cos(i), pen.y + 5 * Math.sin(i));
  drawing.pens = pens;
  if (pens.length) return;
  show.drawing = undefined;
  const { figure, length, since } = drawing;
  if (length < TAP)
    Object.assign(figure, { x: figure.xs[0], y: figure.ys[0], round: true, ...bloomOf(show.tonight.length + show.evening) });
  else centre(figure);
  figure.y = Math.max(LOWEST, figure.y);
  figure.wild = clamp((length / Math.max(0.2, since) - 500) / 1300, 0, 1);
  send(show, figure);
}

/** For those who draw nothing: a round one, somewhere; the stars, joined for them; or the fuse. */
export function sendFor(show: Show, what: 'rocket' | 'stars' | 'fuse') {
  'worklet';
  show.idle = 0;
  if (what === 'fuse') return lightFuse(show);
  const number = show.tonight.length + show.seed;
  const figure: Figure = { x: 0, y: 0, xs: [], ys: [], ink: inkOf(show.tonight.length + show.evening), wild: 0, round: false, bloom: 0 };
  if (what === 'stars' && show.dots >= 0) {
    const dots = show.patterns[show.dots];
    for (let n = 0; n < dots.length; n++) {
      const [from, to] = [dots[n], dots[(n + 1) % dots.length]];
      const parts = Math.ceil(Math.hypot(to.x - from.x, to.y - from.y) / STEP);
      for (let i = 0; i < parts; i++) {
        figure.xs.push(from.x + ((to.x - from.x) * i) / parts);
        figure.ys.push(from.y + ((to.y - from.y) * i) / parts);
      }
    }
    centre(figure);
  } else {
    Object.assign(figure, { round: true, ...bloomOf(show.tonight.length + show.evening) });
    figure.x = MIDDLE + 250 * (hash01(number + 3) - 0.5);
    figure.y = show.high * (0.5 + 0.35 * hash01(number + 8));
  }
  send(show, figure);
}

/** The next evening: nothing hangs in the sky but stars. */
export function nextEvening(show: Show) {
  'worklet';
  if (show.finale?.phase !== 'over') return;
  show.evening++;
  show.finale = undefined;
  show.tonight = [];
  show.saved = 0;
  show.smokes = [];
  show.awake = 3;
  show.dotted = 0;
  show.idle = 0;
  show.events.push({ what: 'kept', kept: { evening: show.evening, tonight: [], joined: [...show.joined], over: false } });
}
