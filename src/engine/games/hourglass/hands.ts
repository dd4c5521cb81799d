import { clamp } from '@/kit/numbers/random';
import { kindOf } from './evenings';
import type { Hourglass } from './glass';
import { CELLS, GLASS, MARKS, TABLE } from './looks';
import { flips, restOf } from './sim';

/** The stream leans to where the glass was rubbed, as water does to a comb. */
function lead(glass: Hourglass, x: number) {
  'worklet';
  if (Math.abs(glass.leanAim) < 1) glass.events.push({ what: 'leans' });
  glass.leanAim = clamp(x / CELLS.wide, -11, 11);
}

/** Above the open glass a finger strews, and one evening it rubs the lower one; the dial is on the table's rim; else it takes the frame. */
export function touchGlass(glass: Hourglass, finger: number, x: number, y: number) {
  'worklet';
  const { place, lid, evening, left } = glass;
  const [rx, ry] = [(x - place.x) / place.scale, (y - place.y) / place.scale];
  if (y > place.table + 0.4 * TABLE.ry * place.scale) {
    if (glass.dialFinger >= 0) return;
    glass.dialFinger = finger;
    glass.dialX = x;
    glass.dialWent = 0;
    return;
  }
  if (glass.finger >= 0) return;
  glass.fingerX = x;
  glass.fingerY = y;
  if (lid > 0.6 && ry < 30 - GLASS.high) {
    glass.strews = finger;
    return;
  }
  if (kindOf(evening) === 'lean' && left > 0 && glass.stands && ry > -8 && ry < GLASS.high && Math.abs(rx) < GLASS.wide + 8) {
    glass.rubs = finger;
    lead(glass, rx);
    return;
  }
  glass.finger = finger;
  glass.went = 0;
  glass.since = 0;
  glass.aim = glass.turn;
}

const minutesOf = (dial: number) => {
  'worklet';
  return 1 + (((Math.round(dial) % MARKS.most) + MARKS.most) % MARKS.most);
};

/** Another time: what has still to run takes its share of it. */
export function setMinutes(glass: Hourglass, minutes: number) {
  'worklet';
  glass.minutes = minutes;
  glass.events.push({ what: 'tick', minutes, rest: restOf(glass), kept: { minutes } });
}

/** The next minute on the dial, or the one before. */
export function turnDial(glass: Hourglass, by: number) {
  'worklet';
  glass.dialAim = Math.round(glass.dialAim) + by;
  setMinutes(glass, minutesOf(glass.dialAim));
}

export function moveGlass(glass: Hourglass, finger: number, x: number, y: number) {
  'worklet';
  const { place } = glass;
  if (finger === glass.dialFinger) {
    glass.dialWent += Math.abs(x - glass.dialX);
    glass.dialAim -= (x - glass.dialX) / (MARKS.apart * place.scale);
    glass.dialX = x;
    const minutes = minutesOf(glass.dialAim);
    if (minutes !== glass.minutes) setMinutes(glass, minutes);
    return;
  }
  if (finger === glass.rubs) {
    lead(glass, (x - place.x) / place.scale);
    return;
  }
  if (finger !== glass.finger && finger !== glass.strews) return;
  const [dx, dy] = [x - glass.fingerX, y - glass.fingerY];
  glass.fingerX = x;
  glass.fingerY = y;
  if (finger === glass.strews) return;
  const [rx, ry] = [x - place.x, y - place.y];
  glass.went += Math.hypot(dx, dy);
  if (glass.went < 9) return;
  const near = 70 * place.scale;
  glass.aim += (rx * dy - ry * dx) / Math.max(rx * rx + ry * ry, near ** 2);
  // straight down the middle, a finger would only pull at it
  glass.aim += (0.9 * Math.max(0, 1 - Math.abs(rx) / near) * dy) / (100 * place.scale);
  if (Math.abs(glass.aim - glass.turn) > 0.02 && glass.stands) {
    glass.stands = false;
    glass.events.push({ what: 'lifted' });
  }
}

/** A push in earnest means the other end; while something is stuck in the neck, it is a shake. */
const TIPS = 0.55;
const meant = ({ turn, from, spin, shell }: Hourglass) => {
  'worklet';
  const way = turn - from;
  const gone = way % Math.PI;
  const tips = shell?.at !== 'neck' && Math.abs(gone) > TIPS && gone * spin > -0.5 * Math.abs(gone);
  return turn + 0.2 * spin + (tips && Math.abs(gone) < Math.PI / 2 ? Math.sign(gone) * (Math.PI / 2 - TIPS) : 0);
};

/** Lets it tumble to its other end; where down will be up it goes all the way round. */
function fallOver(glass: Hourglass, aim: number) {
  'worklet';
  const turns = Math.round((aim - glass.from) / Math.PI);
  glass.aim = glass.from + Math.PI * (Math.abs(turns) % 2 && flips(glass) ? turns + Math.sign(turns) : turns);
}

/** Turns it over without a finger. */
export function tip(glass: Hourglass) {
  'worklet';
  if (!glass.stands || glass.finger >= 0) return;
  glass.stands = false;
  glass.events.push({ what: 'lifted' });
  fallOver(glass, glass.from + Math.PI);
}

/** A tap on the glass, from its left or right. */
export function knock(glass: Hourglass, side: number) {
  'worklet';
  if (!glass.stands) return;
  glass.events.push({ what: 'chink', side });
  if (!glass.place.still) glass.spin -= 0.35 * side;
  glass.shook++;
  glass.slide = glass.over ? -side : side;
  glass.slides = 12;
  glass.slid = 0;
}

/** Let go, it stands up: on its head if it was nearly there, or thrown. A tap makes one side of the hill give way. */
export function leaveGlass(glass: Hourglass, finger: number) {
  'worklet';
  if (finger === glass.dialFinger) {
    glass.dialFinger = -1;
    glass.dialAim = Math.round(glass.dialAim);
    // a number that is tapped comes to the needle
    const { place } = glass;
    const aside = clamp((glass.dialX - place.x) / (TABLE.rx * place.scale), -0.95, 0.95);
    const by = Math.round((Math.asin(aside) * TABLE.rx) / MARKS.apart);
    if (glass.dialWent < 6 && by !== 0) turnDial(glass, by);
    return;
  }
  if (finger === glass.strews) glass.strews = -1;
  if (finger === glass.rubs) glass.rubs = -1;
  if (finger !== glass.finger) return;
  glass.finger = -1;
  if (glass.went >= 9) {
    fallOver(glass, meant(glass));
    return;
  }
  glass.aim = Math.round(glass.turn / Math.PI) * Math.PI;
  knock(glass, glass.fingerX < glass.place.x ? -1 : 1);
}
