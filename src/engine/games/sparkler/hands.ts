import { answerStroke, hisTip, middleOf } from './company';
import { POT } from './looks';
import { kindOf, type Lake, REACH, wickOf } from './world';

/** The finger of who doesn't see the lake. */
const HELPER = 99;

/** Home is the pot of sand. */
export function goHome(lake: Lake) {
  'worklet';
  const { place } = lake;
  lake.toX = place.x + (POT.x + 10) * place.scale;
  lake.toY = place.y + POT.y * place.scale;
}

export function leaveLake(lake: Lake, finger: number) {
  'worklet';
  if (finger !== lake.finger) return;
  lake.finger = -1;
  if (lake.writes) lake.events.push({ what: 'written' });
  lake.writes = false;
  if (kindOf(lake.evening) === 'turns') answerStroke(lake);
  goHome(lake);
}

/** Good night: yours goes out, and his a moment after it. */
export function sayGoodNight(lake: Lake) {
  'worklet';
  if (lake.ends) return;
  lake.ends = true;
  // What hangs in the air for long begins to fade now.
  for (const piece of lake.pieces) piece.born = Math.min(piece.born, lake.seconds - lake.stands + 6);
  lake.events.push({ what: 'pinched' });
}

/** The sparkler comes to the finger from wherever it stands. */
export function touchLake(lake: Lake, finger: number, x: number, y: number) {
  'worklet';
  if (lake.led.length > 0 && finger !== HELPER) {
    leaveLake(lake, HELPER);
    lake.led = [];
  }
  if (lake.finger >= 0) return;
  const wick = wickOf(lake.place);
  const { burned, state, ends, place } = lake;
  // With one that burns the candle has done its work: two bare fingers put it out.
  if (!ends && (burned > 0 || state === 'burning') && Math.hypot(x - wick.x, y - wick.y) < 26 * place.scale) return sayGoodNight(lake);
  lake.finger = finger;
  lake.toX = x;
  lake.toY = y;
}

export function moveLake(lake: Lake, finger: number, x: number, y: number) {
  'worklet';
  if (finger !== lake.finger) return;
  lake.toX = x;
  lake.toY = y;
}

/** Lets the hand go where something can be done: to the candle, to a lantern, to his tip; else it draws a ring. */
export function sendHand(lake: Lake) {
  'worklet';
  if (lake.finger >= 0 || lake.led.length > 0 || lake.ends) return;
  const { place, state, lanterns, boat, burn, evening } = lake;
  // Held, a sparkler leans to the left, with its tip far above the hand.
  const far = (REACH - 58 * burn) * place.scale;
  const [offX, offY] = [far * Math.sin(0.5), far * Math.cos(0.5)];
  const dark = lanterns.find(({ lit }) => !lit);
  const wick = wickOf(place);
  const way: number[] = [];
  if (state === 'cold') way.push(wick.x + 60 - offX, wick.y - 40 - offY);
  else if (dark) way.push(dark.x, dark.y - 34 * place.scale);
  else if (kindOf(evening) === 'guest' && !boat.lit && boat.way === 1) {
    const his = hisTip(lake);
    way.push(his.x, his.y);
  } else {
    const { x, y } = middleOf(place);
    const aside = kindOf(evening) === 'turns' ? (64 + 14 * lake.turns.mine) * place.scale : 0;
    for (let n = 0; n <= 40; n++) {
      const turn = (2 * Math.PI * n) / 38;
      way.push(
        x + aside + 52 * place.scale * Math.sin(turn),
        y + (18 * lake.turns.mine - 20) * place.scale - 46 * place.scale * Math.cos(turn),
      );
    }
  }
  lake.led = way.map((at, n) => {
    'worklet';
    return at + (n % 2 ? offY : offX);
  });
  lake.leading = 0;
}

export function leadHand(lake: Lake, dt: number) {
  'worklet';
  const { led } = lake;
  if (led.length === 0) return;
  const before = lake.leading;
  lake.leading += dt;
  const points = led.length / 2;
  // At a single place it waits until something has caught.
  const n = points === 1 ? 0 : Math.min(points - 1, Math.floor(Math.max(0, lake.leading - 0.5) * 26));
  if (before === 0) touchLake(lake, HELPER, led[0], led[1]);
  else moveLake(lake, HELPER, led[2 * n], led[2 * n + 1]);
  if (lake.leading < (points === 1 ? 2.4 : 0.6 + points / 26)) return;
  leaveLake(lake, HELPER);
  lake.led = [];
}
