import { clamp } from '@/kit/numbers/random';
import { KEYS } from './keys';
import {
  ballPlace,
  comeHome,
  type Finger,
  keyAt,
  letGo,
  nextLine,
  PULLS,
  press,
  putBack,
  rattle,
  rowNow,
  SITS,
  signAt,
  TOOTH,
  type Typing,
  takeOut,
} from './sim';

/** Of the roller, in lines: a knob that is turned clicks at each. */
const NOTCH = 0.25;
/** So far it has to be turned for a new line, and so far it can be. */
const LEAST = 0.6;
const MOST = 2;

export function downTyping(typing: Typing, id: number, x: number, y: number) {
  'worklet';
  const { place, fingers, phase, ball, bell, sway, old } = typing;
  const finger: Finger = { id, x, y, fromX: x, fromY: y, held: 0, on: -1, what: 'none', pace: 0 };
  fingers.push(finger);
  const { unit, slot, rail, left, sheet, post } = place;
  if (Math.abs(y - post) < 0.4 * unit && typing.drawer.length) return takeOut(typing);
  if (old && !old.leaves) return putBack(typing);
  const key = keyAt(typing, x, y);
  if (key >= 0) {
    finger.what = 'key';
    press(typing, finger, key, 0);
  } else if (phase === 'types' && Math.abs(y - rail) < 0.55 * unit && Math.abs(x - place.width / 2) > 2.25 * unit) {
    finger.what = 'knob';
    finger.fromY = y + typing.rolled.at * sheet.line;
  } else if (Math.abs(y - rail) < 0.42 * unit && Math.abs(x - ball.at) < (typing.waits === 'ball' ? 2 : 0.7) * unit) {
    finger.what = 'ball';
    finger.fromX = x - ball.at;
  } else if (x > left + 4.6 * unit && y > slot - 1.1 * unit && y < slot + 0.3 * unit) {
    bell.speed += 7;
    typing.events.push({ what: 'rings' });
  } else if (phase !== 'lies' && y < slot && Math.abs(x - place.width / 2) < sheet.width / 2) {
    finger.what = 'sheet';
    sway.speed += 1.5;
    typing.events.push({ what: 'rustles' });
  } else rattle(typing, x, y, 0.8);
}

/** Pushed home, it takes the sheet one line on. Pushed where it has nothing to do, it gives way a little and comes back. */
function pushBall(typing: Typing, finger: Finger, x: number) {
  'worklet';
  const { ball, place, waits, page, typed, events } = typing;
  const to = x - finger.fromX;
  const before = ball.at;
  ball.speed = 0;
  if (waits !== 'ball') {
    const stands = ballPlace(place, signAt(typing).column);
    ball.at = stands + 9 * Math.tanh((to - stands) / 50);
    return;
  }
  const end = ballPlace(place, page.signs[typed - 1].column + 1);
  ball.at = to > end ? end + 5 * Math.tanh((to - end) / 40) : to;
  ball.turn += 0.02 * (ball.at - before);
  if (Math.floor(before / TOOTH) !== Math.floor(ball.at / TOOTH)) events.push({ what: 'teeth', pace: Math.abs(finger.pace) });
  if (ball.at > ballPlace(place, 0.6)) return;
  comeHome(typing);
  finger.what = 'none';
}

/** The knob turns the sheet up, and a little way down. */
function turnKnob(typing: Typing, finger: Finger, y: number) {
  'worklet';
  const { rolled, place, page, waits, events } = typing;
  const base = page.rows[rowNow(typing)];
  const turned = (finger.fromY - y) / place.sheet.line - base;
  const most = waits === 'knob' ? MOST : 0.6;
  const before = rolled.at;
  rolled.speed = 0;
  rolled.at = base + (turned < 0 ? 0.5 * Math.tanh(turned) : turned > most ? most + 0.3 * Math.tanh(turned - most) : turned);
  if (Math.floor(before / NOTCH) !== Math.floor(rolled.at / NOTCH)) events.push({ what: 'notch' });
}

/** However far it was turned, there the next line stands, and all others follow it. */
function leaveKnob(typing: Typing) {
  'worklet';
  const { rolled, page, waits, typed, place } = typing;
  if (waits !== 'knob') return;
  const { row } = page.signs[typed];
  const turned = rolled.at - page.rows[row - 1];
  if (turned < LEAST) return;
  const left = page.rows.length - row;
  const room = Math.max(1, place.sheet.most - page.rows[row - 1] - left + 1);
  const gap = clamp(Math.round(turned / NOTCH) * NOTCH, 0.75, Math.min(MOST, room));
  const from = page.rows[row - 1] + gap;
  for (let n = row; n < page.rows.length; n++) page.rows[n] = from + n - row;
  nextLine(typing);
}

/** A cap that was held for a while comes up with the finger: it strains, and then it is off. */
function pullCap(typing: Typing, finger: Finger, x: number, y: number) {
  'worklet';
  const { loose, place, keys } = typing;
  const { unit } = place;
  if (!loose && finger.on >= 0 && typing.phase === 'types' && finger.held > SITS && finger.fromY - y > 0.12 * unit) {
    const zero = () => ({ at: 0, speed: 0 });
    typing.loose = { key: finger.on, x: zero(), y: zero(), finger: finger.id, left: false };
    keys[finger.on].finger = -1;
  }
  const mine = typing.loose;
  if (mine?.finger !== finger.id) return false;
  const [dx, dy] = [x - finger.fromX, y - finger.fromY];
  const far = Math.hypot(dx, dy) / unit;
  if (!mine.left && far > PULLS) {
    mine.left = true;
    typing.events.push({ what: 'pulled' });
    rattle(typing, place.left + KEYS[mine.key].x * unit, finger.fromY, 0.5);
  }
  const gives = mine.left ? 1 : 0.3;
  mine.x.at = gives * dx;
  mine.y.at = gives * dy - (mine.left ? 0.35 * unit : 0);
  return true;
}

export function moveTyping(typing: Typing, id: number, x: number, y: number) {
  'worklet';
  const finger = typing.fingers.find((one) => one.id === id);
  if (!finger) return;
  finger.pace += x - finger.x;
  finger.x = x;
  finger.y = y;
  if (finger.what === 'ball') pushBall(typing, finger, x);
  else if (finger.what === 'knob') turnKnob(typing, finger, y);
  else if (finger.what === 'sheet') typing.sway.at = clamp((x - finger.fromX) / 160, -0.6, 0.6);
  else if (finger.what === 'key' && !pullCap(typing, finger, x, y)) {
    const key = keyAt(typing, x, y);
    if (key === finger.on) return;
    letGo(typing, finger);
    if (key >= 0) press(typing, finger, key, clamp(finger.pace / 40, -1, 1));
  }
}

export function upTyping(typing: Typing, id: number) {
  'worklet';
  const { fingers, loose, waits, ball, place } = typing;
  const finger = fingers.find((one) => one.id === id);
  if (!finger) return;
  fingers.splice(fingers.indexOf(finger), 1);
  if (loose?.finger === id) {
    loose.finger = -1;
    finger.on = -1;
  }
  letGo(typing, finger);
  if (finger.what === 'knob') leaveKnob(typing);
  // a flick sends the ball home by itself; after a slow push it is half of the way that counts
  if (finger.what === 'ball' && waits === 'ball' && (finger.pace < -14 || ball.at < place.width / 2)) comeHome(typing);
}
