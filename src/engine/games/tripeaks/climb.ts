import type { SkPaint } from '@shopify/react-native-skia';
import { artPictures, scenePictures } from '@/generated/pictures';
import { colourShare, fill, newPaint } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { loadImage } from '@/kit/canvas/paint';
import { drawStamp, drawStill, type Still, stillOf } from '@/kit/canvas/still';
import { clamp, smoothstep } from '@/kit/numbers/random';
import type { Scenery } from '../../shared/cards/scenery';
import type { World } from '../../shared/cards/world';
import { newSack } from './art';
import { type Climber, climb, isStill, newClimber, rest, stepClimber } from './climber';
import { drawFog, type Fog, followFog, newFog, stepFog } from './fog';
import { HILLS, TOPS } from './hills';
import { drawClimb, type Man, newMan } from './man';
import type { Places } from './places';
import { CARDS, climbed, isFree, isStuck, SACK, STOCK } from './rules';
import { drawView, newView, OUTLOOK, type View } from './view';

/** The man who climbs a step for each card, and what he sees from the third top. */
export type Climb = {
  man: Climber;
  places: Places;
  still: boolean;
  /** What lay there when he last looked. */
  piles: World['piles'];
  /** Seconds since the last bell has rung. */
  view?: number;
  /** Whether no card fits any more; then evening comes, from 0 to 1. */
  stuck: boolean;
  evening: number;
  fog: Fog;
};

export type ClimbArt = {
  fog: SkPaint;
  man: Man;
  hills: Still;
  paint: SkPaint;
  dark: boolean;
  lamp: SkPaint;
  star: SkPaint;
  dusk: SkPaint;
  sack: ReturnType<typeof newSack>;
  over: SkPaint;
};

/** What one sees from up there, by day and by night. */
const FAR = {
  day: ['fjord', 'alpine-meadow', 'lavender', 'rice-terraces', 'balloons', 'river-valley', 'tulips', 'island', 'autumn', 'seaside-village'],
  night: ['aurora', 'moonlit-sea', 'snowy-village', 'starry-desert', 'lantern-festival', 'night-sky', 'lighthouse', 'moon-garden'],
} as const;

/** How thick a bank of fog is, from its middle outwards. */
const FOG = [
  [0, 0.9],
  [0.5, 0.82],
  [0.78, 0.4],
  [1, 0],
] as const;

/** Seconds until it is dark, and until it is day again for whoever goes back. */
const DUSK = 3;
const DAWN = 0.8;

/** In hundredths of the hills' width: they come out over the tops. */
const STARS = [
  [9, 17],
  [27, 10],
  [34, 21],
  [57, 5],
  [66, 15],
  [95, 1],
] as const;

/** Something was done with the cards: he goes on, or back, or sits down. */
function follow(thing: Climb, world: World) {
  'worklet';
  const { man } = thing;
  const { piles } = world;
  const steps = climbed(piles);
  const before = climbed(thing.piles);
  followFog(thing.fog, thing.piles, piles);
  const sits = piles[STOCK].length < thing.piles[STOCK].length;
  thing.piles = piles;
  const was = thing.stuck;
  thing.stuck = isStuck(piles);
  if (thing.stuck && !was) world.events.push({ what: 'scene', does: 'evening', n: 0 });
  if (steps < before) {
    for (let hill = 0; hill < TOPS.length; hill++) man.bells[hill].rung = steps >= TOPS[hill];
    thing.view = undefined;
    if (!steps) Object.assign(man, { at: 0, to: 0, rests: false, sits: 0 });
  }
  if (sits) {
    rest(man);
    world.events.push({ what: 'scene', does: 'stock', n: 0 });
  } else if (steps !== man.to) climb(man, steps);
  if (TOPS.includes(steps) && steps < CARDS) {
    const free: number[] = [];
    for (let card = 0; card < CARDS; card++) if (isFree(piles, card)) free.push(piles[card][0]);
    world.marked = { cards: free, piles: [] };
  }
}

export const CLIMB: Scenery<Places, Climb, ClimbArt, View> = {
  async paint({ hills, width }, { dark, pixelRatio }) {
    const paint = newPaint();
    if (dark) paint.setColorFilter(colourShare(0.42, 0.46, 0.58));
    const image = await loadImage(artPictures['tripeaks-hills']);
    return {
      man: await newMan(dark),
      hills: stillOf(image, [hills.x, hills.y, HILLS.width * hills.size, HILLS.height * hills.size]),
      paint,
      dark,
      // At night somebody is at home.
      lamp: softLight([255, 190, 90]),
      star: softLight([226, 234, 255]),
      fog: softLight(
        dark ? [62, 74, 98] : [236, 240, 244],
        FOG.map(([at, part]) => [at, dark ? [62, 74, 98] : [236, 240, 244], part]),
      ),
      dusk: fill('#121C46'),
      sack: newSack(width, dark, pixelRatio),
      over: newPaint(),
    };
  },
  free({ man, hills, sack }) {
    'worklet';
    sack.back.image.dispose();
    sack.front.image.dispose();
    man.image.dispose();
    hills.image.dispose();
  },
  later: {
    paint({ window }, { dark }, deal) {
      const list = dark ? FAR.night : FAR.day;
      return newView(window, scenePictures[list[deal % list.length]], dark);
    },
    free({ far, top }) {
      'worklet';
      far.image.dispose();
      top.image.dispose();
    },
  },
  make(piles, places, still) {
    const steps = climbed(piles);
    const man = newClimber(steps);
    const stuck = isStuck(piles);
    if (steps === CARDS || stuck) Object.assign(man, { rests: true, sits: 1, sandwich: 0 });
    return { man, places, still, piles, view: steps === CARDS ? OUTLOOK : undefined, stuck, evening: stuck ? 1 : 0, fog: newFog() };
  },
  step(thing, dt, world) {
    'worklet';
    const { man, still } = thing;
    if (world.piles !== thing.piles) follow(thing, world);
    if (still && man.at !== man.to) {
      // With reduced motion he is simply there.
      for (let hill = 0; hill < TOPS.length; hill++)
        if (man.at < TOPS[hill] && man.to >= TOPS[hill]) {
          man.bells[hill].rung = true;
          world.events.push({ what: 'scene', does: 'bell', n: hill });
        }
      man.at = man.to;
    }
    if (!still) stepClimber(man, dt);
    for (const { what, n } of man.events) world.events.push({ what: 'scene', does: what, n });
    man.events = [];
    if (man.at === CARDS && thing.view === undefined && (still || man.rings > 0.8)) {
      rest(man);
      thing.view = still ? OUTLOOK - 0.01 : 0;
      world.events.push({ what: 'scene', does: 'view', n: 0 });
    }
    if (thing.view !== undefined && thing.view < OUTLOOK) {
      thing.view += world.held ? 4 * dt : dt; // a touch hurries it
      if (thing.view >= OUTLOOK) world.events.push({ what: 'stands' });
      return true;
    }
    const goal = thing.stuck ? 1 : 0;
    const changes = thing.evening !== goal;
    if (still) thing.evening = goal;
    else thing.evening = clamp(thing.evening + (goal ? dt / DUSK : -dt / DAWN), 0, 1);
    return stepFog(thing.fog, thing.places, world, dt) || changes || (!still && !isStill(man));
  },
  below(
    canvas,
    { man, piles, places: { hills, places }, evening },
    { hills: still, paint, dark, lamp, star, dusk, man: parts, sack, over },
  ) {
    'worklet';
    drawStill(canvas, still, paint);
    drawClimb(canvas, man, parts, hills);
    if (evening > 0) {
      dusk.setAlphaf(0.56 * smoothstep(0, 1, evening));
      canvas.drawPaint(dusk);
      // One after the other.
      for (let n = 0; n < STARS.length; n++) {
        const [x, y] = STARS[n];
        const shines = smoothstep(0.3 + 0.1 * n, 0.5 + 0.1 * n, evening);
        if (shines > 0)
          drawLight(canvas, hills.x + x * hills.size, hills.y + y * hills.size, (1.5 + 0.5 * (n % 3)) * hills.size, shines, star);
      }
    }
    const lit = dark ? 0.75 : 0.9 * smoothstep(0.35, 0.6, evening);
    if (lit > 0) drawLight(canvas, hills.x + 58.5 * hills.size, hills.y + 55.6 * hills.size, 7 * hills.size, lit, lamp);
    if (piles.length > SACK) drawStamp(canvas, sack.back, places[SACK].x, places[SACK].y, 1, over);
  },
  above(canvas, { man, view, piles, places, fog }, { man: parts, sack, over, fog: white }, later) {
    'worklet';
    drawFog(canvas, fog, places, white);
    if (piles.length > SACK) drawStamp(canvas, sack.front, places.places[SACK].x, places.places[SACK].y, 1, over);
    if (view !== undefined && later) drawView(canvas, later, man, parts, view);
  },
};
