/*
 * Draws, frame by frame, whatever moves in a place. drawFigures picks one painter by the name of
 * the place; that painter reads the state of the night, works out positions and strengths from it,
 * and draws from back to front with the brushes and pictures in art. Those brushes are shared, so
 * alpha is set right before it matters. When sky.print is set the picture is a photograph, and
 * painters show a steady or collected state instead of a passing one. Paths built for a frame are
 * disposed of within the same call. drawSun and drawGuide are separate entries beside drawFigures.
 */
import { ClipOp, FilterMode, MipmapMode, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { drawSoft } from '@/kit/canvas/soft';
import { drawStamp } from '@/kit/canvas/still';
import { clamp, hash01 } from '@/kit/numbers/random';
import type { Matter, NightArt } from './art';
import { SPROUT } from './bean';
import { BELL_AT } from './bell';
import { FINE } from './film';
import { CHAINS, FIR } from './fir';
import { COCK, HEADS } from './flowers';
import { dueIn, THROATS } from './frogs';
import { guideAt, isShown, lightIn } from './guide';
import { BELL, CATS, DOLPHIN, FLOWERS, LAND, ROCKET } from './looks';
import { drawMatter, type Sky } from './matter';
import type { Night } from './night';
import { BURNT, FUSE, flownIn, rocketAt, sparkAt, TREMBLES } from './rocket';
import { frightenedAt, shadowOf, WALL } from './shadow';
import { awakeAt, COLUMNS, WINDOWS, windowAt } from './street';
import { type Flight, LEAPS, leapAt, STARS, SURFACE } from './tosses';

/** Somebody whose picture is turned about the middle of its own place there. */
function drawTurned(
  canvas: SkCanvas,
  matter: Matter,
  { x, y, turn, size }: { x: number; y: number; turn: number; size: number },
  [middle, foot, left, top, detail]: readonly number[],
  night: Night,
  sky: Sky,
  art: NightArt,
) {
  'worklet';
  canvas.save();
  canvas.translate(x, y);
  canvas.rotate(turn, 0, 0);
  // The first two numbers are the picture's corner, counted from the turning point: middle and
  // foot are that point in the place's own coordinates, left and top the corner there. As the
  // canvas has already moved, x and y are handed on too, or drawMatter could not tell where in the
  // place this is.
  const at = [-size * (middle - left), -size * (foot - top), size, detail, x, y];
  drawMatter(canvas, matter, at, sky.glowing, night.place.high, sky, art);
  canvas.restore();
}

/**
 * In the order in which drawTurned takes it apart: turning point, corner of the picture, detail.
 * HANGS and STANDS are built the same way.
 */
const SWIMS = [202, 512, DOLPHIN.x, DOLPHIN.y, DOLPHIN.detail];

/** Who leaps through a ring is before one half of it, and behind the other. */
function drawHalfRing(canvas: SkCanvas, { x, y, size }: Pick<Flight, 'x' | 'y' | 'size'>, { drawn, place }: Night, { paint }: NightArt) {
  'worklet';
  const { hanging } = drawn;
  // Without a picture of the ring there is nothing to lay over, and the dolphin stays in front of
  // both halves.
  if (!hanging) return;
  const far = 1.3 * size + 12;
  canvas.save();
  // Ends at x, the middle of the ring, so only the left half is drawn again. For a size of 52 it
  // reaches 79.6 to the left, which leaves room for the rim.
  canvas.clipRect({ x: x - far, y: y - far, width: far, height: 2 * far }, ClipOp.Intersect, false);
  // The brush is shared and may still have a low alpha from whoever drew last.
  paint.setAlphaf(1);
  // The picture has FINE pixels to a point, so dividing gives points again. Its top lies at the
  // top of the place, which is above 0 where the place is higher than LAND.
  const over = { x: 0, y: LAND.height - place.high, width: hanging.width() / FINE, height: hanging.height() / FINE };
  const sheet = { x: 0, y: 0, width: hanging.width(), height: hanging.height() };
  canvas.drawImageRectOptions(hanging, sheet, over, FilterMode.Linear, MipmapMode.None, paint);
  canvas.restore();
}

function drawDolphin(
  canvas: SkCanvas,
  leap: Pick<Flight, 'x' | 'y' | 'size' | 'since'>,
  night: Night,
  dolphin: Matter,
  sky: Sky,
  art: NightArt,
) {
  'worklet';
  const at = leapAt(leap);
  canvas.save();
  // From the top of the place down to the water line: whatever of the dolphin, its mist or the
  // ring lies below SURFACE is cut off.
  canvas.clipRect(
    { x: 0, y: LAND.height - night.place.high, width: LAND.width, height: SURFACE - LAND.height + night.place.high },
    ClipOp.Intersect,
    true,
  );
  drawSoft(canvas, at.x, at.y, 62 * at.size, 0.25, art.mist);
  // A copy of sky, so that the other print value stays with the dolphin. The half ring has to
  // follow, because it covers what is drawn here.
  drawTurned(canvas, dolphin, at, SWIMS, night, { ...sky, print: 3 }, art);
  drawHalfRing(canvas, leap, night, art);
  canvas.restore();
}

/** Where it leaves the water, and where it comes back: a ring, and drops. */
function drawSplash(canvas: SkCanvas, x: number, since: number, size: number, { mist, moth }: NightArt) {
  'worklet';
  // Callers pass a time that may lie before the splash or after it, so both ends are checked here.
  if (since < 0 || since > 0.8) return;
  const gone = since / 0.8;
  moth.setAlphaf(0.7 * (1 - gone));
  for (let n = 0; n < 9; n++) {
    // Nine drops from -1 to 1 in quarter steps. The height hangs on n alone, so a drop keeps its
    // path from one frame to the next.
    const [side, up] = [(n - 4) / 4, 0.6 + 0.4 * hash01(n)];
    // A throw: 4 * gone * (1 - gone) is 0 at both ends and 1 halfway. With up and size at 1, a
    // drop rises to 70 at since 0.4 and is back in the water at 0.8.
    const high = 70 * up * size * 4 * gone * (1 - gone);
    canvas.drawCircle(x + 34 * side * size * gone, SURFACE - high, 1 + 1.6 * size * (1 - gone), moth);
  }
  drawSoft(canvas, x, SURFACE, (18 + 40 * gone) * size, 0.5 * (1 - gone), mist);
}

function drawSea(canvas: SkCanvas, night: Night, dolphin: Matter, sky: Sky, art: NightArt) {
  'worklet';
  const { flights, own } = night;
  if (sky.print) {
    // a long exposure has them all
    for (let i = Math.max(0, own.length - 15); i < own.length; i += 3) {
      drawDolphin(canvas, { x: own[i], y: own[i + 1], size: 200 * own[i + 2], since: 0.52 * LEAPS }, night, dolphin, sky, art);
    }
    return;
  }
  for (const leap of flights) {
    if (leap.since > 0 && leap.since < LEAPS) drawDolphin(canvas, leap, night, dolphin, sky, art);
    // The higher the ring, the wider the leap: at 100 above the water it is 0.9 * (62 + 30), or
    // 82.8, to either side.
    const far = 0.9 * (62 + 0.3 * (SURFACE - leap.y));
    // A size of 52 gives 1. A ring of 20 would give 0.38 and is held at 0.5, one of 70 would give
    // 1.35 and is held at 1.15.
    const size = clamp(leap.size / 52, 0.5, 1.15);
    drawSplash(canvas, leap.x - far, leap.since - 0.06, size, art);
    // Begins 0.14 before the leap ends and lasts 0.8, so a flight has to stay in the list until
    // LEAPS + 0.66. That is why the splashes stand outside the check for the leap.
    drawSplash(canvas, leap.x + far, leap.since - LEAPS + 0.14, size, art);
  }
}

function drawStar(canvas: SkCanvas, x: number, y: number, size: number, much: number, { lamp, star, paint }: NightArt) {
  'worklet';
  drawSoft(canvas, x, y, 26 * size, 0.75 * much, lamp);
  paint.setAlphaf(much);
  drawStamp(canvas, star, x, y, size, paint);
}

/** Once the last star is up, the fir is darker than its lights. */
function drawChains(canvas: SkCanvas, since: number, print: number, { bulbs, wire, paint, lamp, ember }: NightArt) {
  'worklet';
  for (const [row, chain] of CHAINS.entries()) {
    const path = Skia.PathBuilder.Make().moveTo(chain[0].x, chain[0].y);
    for (const { x, y } of chain) path.lineTo(x, y);
    const way = path.detach();
    canvas.drawPath(way, wire);
    // A path holds native memory, and there is a new one for each chain in each frame, so it is
    // let go at once.
    way.dispose();
    for (const [n, { x, y }] of chain.entries()) {
      // Swings between 0.3 and 1, and n and row shift the phase so that neighbours do not blink
      // together. A photograph gets a steady 0.9.
      const much = print ? 0.9 : 0.65 + 0.35 * Math.sin(2.2 * since + 2.1 * n + row);
      // The row shifts the order of the colours, so bulbs with the same number in neighbouring
      // chains differ. The odd ones, red and pink, glow with ember, the others with lamp.
      const nth = (n + row) % bulbs.length;
      drawSoft(canvas, x, y, 15, 0.75 * much, nth % 2 ? ember : lamp);
      paint.setAlphaf(0.6 + 0.4 * much);
      drawStamp(canvas, bulbs[nth], x, y, 1, paint);
    }
  }
}

function drawSquare(canvas: SkCanvas, { own, flights, since, gone }: Night, sky: Sky, art: NightArt) {
  'worklet';
  const { dim, lamp } = art;
  // A round of its own before any star is drawn: otherwise the dark behind one star could fall on
  // another that is already there.
  for (let i = 0; i < own.length; i += 3) drawSoft(canvas, own[i], own[i + 1], 30, 0.85, dim);
  // gone is 1 once the fir is finished. Before that, the top pulses when more than STARS - 4 stars
  // are up, counted as three numbers each in own.
  if (gone === 1) {
    // Patches of dark that grow with the way down, as the fir does: at a quarter of its height the
    // radius is a quarter of 1.15 times its width.
    for (const down of [0.25, 0.42, 0.6, 0.78, 0.92])
      drawSoft(canvas, FIR.x, FIR.top + (FIR.foot - FIR.top) * down, 1.15 * FIR.wide * down, 0.5, dim);
    drawChains(canvas, since, sky.print, art);
  }
  for (let i = 0; i < own.length; i += 3) {
    // Between 0.72 and 1, and faster on the finished fir. The index serves as phase, so the stars
    // twinkle apart.
    const twinkles = 0.86 + 0.14 * Math.sin((gone === 1 ? 4 : 1.6) * since + i);
    drawStar(canvas, own[i], own[i + 1], 0.9 + 0.4 * own[i + 2], twinkles, art);
  }
  if (gone === 1) {
    drawSoft(canvas, FIR.x, FIR.top, 120 + 8 * Math.sin(2 * since), 0.5, lamp);
    drawStar(canvas, FIR.x, FIR.top - 4, 2.1, 1, art);
  } else if (own.length > 3 * (STARS - 4)) {
    // somebody is still missing up there
    drawSoft(canvas, FIR.x, FIR.top, 20, 0.3 + 0.3 * Math.sin(3 * since), lamp);
  }
  for (const { x, y, speedX, speedY } of flights) {
    // Five glows straight back along the present speed, the farthest first: from radius 5 at 0.15
    // up to 11.4 at 0.51, so the tail thins out behind the star.
    for (let n = 5; n > 0; n--) drawSoft(canvas, x - 0.022 * n * speedX, y - 0.022 * n * speedY, 13 - 1.6 * n, 0.6 - 0.09 * n, lamp);
    drawSoft(canvas, x, y, 24, 0.6, dim);
    drawStar(canvas, x, y, 1.15, 1, art);
  }
}

function drawStreet(canvas: SkCanvas, night: Night, { pane, cross, residents, lamp, paint }: NightArt) {
  'worklet';
  const { own, glows, torch } = night;
  // a firefly wakes somebody for a moment
  const light = lightIn(night);
  // Compared by identity: the torch wakes nobody in this way, and that holds as long as lightIn
  // gives back the very object in night.torch.
  const woken = light === torch ? -1 : windowAt(light.x, light.y);
  for (const [n, window] of WINDOWS.entries()) {
    // A negative answer from awakeAt means that the window stays dark, unless the firefly is at
    // it.
    if (n !== woken && awakeAt(own, window) < 0) continue;
    const much = glows[n];
    drawSoft(canvas, window.x, window.y, 38 + 18 * much, 0.45 + 0.45 * much, lamp);
    paint.setAlphaf(0.9 + 0.1 * much);
    drawStamp(canvas, pane, window.x, window.y, 1, paint);
    // With six residents, steps of five go backwards through the list: 0, 5, 4 and so on, so
    // windows side by side differ. The row is added to shift the next storey.
    const who = residents[(5 * n + Math.floor(n / COLUMNS.length)) % residents.length];
    // The resident's 0, 0 goes on the lower edge of the window. The sine is 0 when much is 0 or 1,
    // so there is a small hop of up to 4 in between and a landing on the sill.
    drawStamp(canvas, who, window.x, window.y + window.high - 4 * Math.sin(Math.PI * much), 1, paint);
    const { x, y, wide, high } = window;
    // After the resident, since the bars are in front of whoever looks out.
    canvas.drawLine(x, y - high, x, y + high, cross);
    canvas.drawLine(x - wide, y - 0.2 * high, x + wide, y - 0.2 * high, cross);
  }
}

/** Their throats swell, and rings go out over the water. Whose turn it is can hardly wait. */
function drawFrogs(canvas: SkCanvas, night: Night, sky: Sky, { throat, paint, worm, ring }: NightArt) {
  'worklet';
  const { glows, gone, since } = night;
  const due = sky.print ? undefined : dueIn(night);
  for (const [n, { x, y, size }] of THROATS.entries()) {
    // The power comes before the product with PI. As the glow falls from 1, the throat stays flat
    // until about 0.87, is widest near 0.37 and is flat again at 0. In a photograph all of them
    // swell alike, with gone.
    const sung = sky.print ? 0.6 * gone : Math.sin(Math.PI * Math.min(1, 1.15 * glows[n]) ** 0.8);
    // Whoever is due breathes between 0.22 and 0.62 of due.much. The larger value wins, so waiting
    // never makes a singing throat smaller.
    const much = due?.nth === n ? Math.max(sung, due.much * (0.42 + 0.2 * Math.sin(5 * since))) : sung;
    if (much <= 0.01) continue;
    if (glows[n] > 0 && !sky.print) {
      // As the glow falls from 1 to 0 the ring widens from 0.5 to 1.25 times size. It is drawn at
      // 0.3 of its width in height, to lie flat on the water.
      const far = size * (0.5 + 0.75 * (1 - glows[n]));
      ring.setAlphaf(0.75 * Math.min(1, 1.6 * glows[n]));
      canvas.drawOval({ x: x - far, y: y + 0.14 * size - 0.3 * far, width: 2 * far, height: 0.6 * far }, ring);
    }
    drawSoft(canvas, x, y - 0.1 * size, 0.95 * size, 0.7 * much, worm);
    paint.setAlphaf(Math.min(1, 2 * much));
    drawStamp(canvas, throat, x, y, (size / 100) * (0.34 + 0.46 * much), paint);
  }
  if (gone < 1) return;
  for (let n = 0; n < 14; n++) {
    // Hashes of n give each light a home that stays put, x from 30 to 382 and y from 470 to 590;
    // the sines below let it drift about there.
    const [left, up] = [30 + 352 * hash01(n + 2), 470 + 120 * hash01(n + 50)];
    drawSoft(
      canvas,
      left + 9 * Math.sin(0.7 * since + n),
      up + 7 * Math.sin(0.9 * since + 2 * n),
      11,
      0.4 + 0.35 * Math.sin(1.6 * since + 3 * n),
      worm,
    );
  }
}

const HANGS = [206, 446.5, BELL.x, BELL.y, BELL.detail];

/** One sees what is heard: rings of light go out from the bell, and the photograph has kept them. */
function drawBell(canvas: SkCanvas, night: Night, bell: Matter, sky: Sky, art: NightArt) {
  'worklet';
  const { beam, flights, gone } = night;
  const { x, y, size } = BELL_AT;
  const { ring } = art;
  if (sky.print) {
    // Their number follows gone: at 0.5 there are four, at 1 eight. The eighth has a radius of 318
    // and an alpha of 0.14, so the count may not grow much without alpha falling below 0.
    for (let n = 1; n <= Math.round(8 * gone); n++) {
      ring.setAlphaf(0.42 - 0.035 * n);
      canvas.drawCircle(x, y + 84, 46 + 34 * n, ring);
    }
  }
  for (const wave of flights) {
    // wave.size is the strength. The wave has faded by since 2.6, at a radius of 420, and the
    // maximum keeps an older one from a negative alpha.
    ring.setAlphaf(Math.max(0, 0.6 * wave.size * (1 - wave.since / 2.6)));
    canvas.drawCircle(wave.x, wave.y, 30 + 150 * wave.since, ring);
  }
  // beam is the swing of the bell in radians here, while the canvas turns in degrees.
  const turned = { x, y, turn: (beam * 180) / Math.PI, size };
  drawTurned(canvas, bell, turned, HANGS, night, { ...sky, print: Math.max(sky.print, 0.2 + 1.6 * gone) }, art);
}

function drawBean(canvas: SkCanvas, { own, gone, beams, since }: Night, sky: Sky, { vine, leaf, blossom, paint, lamp, worm }: NightArt) {
  'worklet';
  const path = Skia.PathBuilder.Make().moveTo(own[0], own[1] + 4);
  // The points are where the curve bends, and it passes through the middles between them, which
  // leaves no corners. The last point has no successor, so the loop stops before it and a straight
  // line leads to the tip.
  for (let i = 3; i < own.length - 3; i += 3) path.quadTo(own[i], own[i + 1], (own[i] + own[i + 3]) / 2, (own[i + 1] + own[i + 4]) / 2);
  const last = own.length - 3;
  path.lineTo(own[last], own[last + 1]);
  const stem = path.detach();
  // From wide to narrow: dark edge, green stem, light streak. This paint belongs to the loop; the
  // leaves below use the shared one.
  for (const paint of vine) canvas.drawPath(stem, paint);
  stem.dispose();
  paint.setAlphaf(1);
  const open = sky.print ? 1 : beams;
  // A leaf at every second point, from the third on, so the point before it, needed for the
  // direction, is always there.
  for (let i = 6; i <= last; i += 6) {
    const way = (Math.atan2(own[i + 1] - own[i - 2], own[i] - own[i - 3]) * 180) / Math.PI;
    const side = (i / 6) % 2 ? 1 : -1;
    // the young ones are still small
    const size = clamp((last - i) / 40, 0.28, 1) * (i < SPROUT.length + 6 ? 0.6 : 1);
    // Turned 58 degrees away from the stem, to alternating sides, and swaying by 4 degrees with a
    // phase of its own.
    drawStamp(canvas, leaf, own[i], own[i + 1], size, paint, way + 58 * side + 4 * Math.sin(1.2 * since + i));
    // Blossoms wait until the bean is full grown. They take every other leaf and leave out the
    // lowest ones: the first is at i = 18.
    if (gone < 1 || (i / 6) % 2 === 0 || i < 18) continue;
    // They open from the ground up. Halfway along the stem a blossom begins at open 0.31 and is
    // full at 0.69; near the tip it is full just as open reaches 1.
    const blooms = clamp(2.6 * open - (1.6 * i) / own.length, 0, 1);
    if (blooms === 0) continue;
    drawSoft(canvas, own[i], own[i + 1], 34 * blooms, 0.5 * blooms, lamp);
    drawStamp(canvas, blossom, own[i], own[i + 1], 0.95 * blooms, paint, 40 * Math.sin(i));
  }
  if (gone < 1 && !sky.print) drawSoft(canvas, own[last], own[last + 1], 13 + 2 * Math.sin(4 * since), 0.7, worm);
}

const STANDS = [213.5, 557, ROCKET.x, ROCKET.y, ROCKET.detail];

function drawRocket(canvas: SkCanvas, night: Night, rocket: Matter, sky: Sky, art: NightArt) {
  'worklet';
  const { gone, since, place } = night;
  const { fuse, trail, ember, lamp, mist } = art;
  // The cord is drawn whole until it has burnt, and the spark from sparkAt moves along it. The
  // curve is made from middles, as in drawBean.
  if (gone < BURNT) {
    const path = Skia.PathBuilder.Make().moveTo(FUSE[0][0], FUSE[0][1]);
    for (let n = 1; n < FUSE.length - 1; n++) {
      path.quadTo(FUSE[n][0], FUSE[n][1], (FUSE[n][0] + FUSE[n + 1][0]) / 2, (FUSE[n][1] + FUSE[n + 1][1]) / 2);
    }
    const cord = path.lineTo(FUSE[FUSE.length - 1][0], FUSE[FUSE.length - 1][1]).detach();
    for (const one of fuse) canvas.drawPath(cord, one);
    cord.dispose();
    const { x, y } = sparkAt(gone);
    drawSoft(canvas, x, y, 26 + 5 * Math.sin(23 * since), 0.85, ember);
    drawSoft(canvas, x, y, 11 + 3 * Math.sin(31 * since), 1, lamp);
    for (let n = 0; n < 5; n++) {
      // Five sparks, a fifth of a round apart, fly out to 16 and start anew. The whole part of the
      // same number changes the direction, so a spark takes another way each round.
      const [turn, far] = [2.4 * n + 9 * Math.floor(9 * since + n / 5), 16 * ((9 * since + n / 5) % 1)];
      // The absolute value sends them upwards from the cord, never down.
      drawSoft(canvas, x + far * Math.cos(turn), y - Math.abs(far * Math.sin(turn)), 3.5, 0.8, lamp);
    }
  }
  const flown = flownIn(gone);
  const at = rocketAt(flown, place.high);
  if (flown > 0) {
    const path = Skia.PathBuilder.Make();
    // The trail is worked out anew from the start of the flight to the present place in each
    // frame, so nothing has to be remembered between frames.
    for (let n = 0; n <= 28; n++) {
      const { x, y } = rocketAt((n / 28) * flown, place.high);
      if (n) path.lineTo(x, y);
      else path.moveTo(x, y);
    }
    const way = path.detach();
    for (const one of trail) canvas.drawPath(way, one);
    way.dispose();
  }
  // Shakes by up to 1 to either side while the cord has burnt and the rocket has not yet left.
  const trembles = gone > BURNT && flown === 0 ? Math.sin(70 * since) : 0;
  const burns = gone > BURNT && gone < 1 && !sky.print ? 1 : 0;
  if (burns) {
    // Back to radians for the flame, which lies against the flight. Upright, at turn 0, the sine
    // is 0 and the cosine 1, so the four glows sit straight below, 15 * size apart and smaller
    // each time.
    const turn = (at.turn * Math.PI) / 180;
    for (let n = 0; n < 4; n++)
      drawSoft(
        canvas,
        at.x - 15 * n * at.size * Math.sin(turn),
        at.y + 15 * n * at.size * Math.cos(turn),
        (40 - 7 * n) * at.size,
        0.8,
        n ? ember : lamp,
      );
  }
  drawTurned(
    canvas,
    rocket,
    { ...at, x: at.x + trembles },
    STANDS,
    night,
    { ...sky, print: Math.max(sky.print, 13 * Math.min(1, 3 * flown)) },
    art,
  );
  // smoke stays on the lawn for a while
  const smoke = gone > BURNT ? clamp(1 - 2.2 * flown, 0, 1) : 0;
  for (let n = 0; n < 7 && smoke > 0; n++) {
    // Seven puffs share one round at equal distances. The sine makes a puff invisible at both
    // ends, so its jump back to the start is not seen. All smoke has gone once flown reaches about
    // 0.45.
    const out = (0.5 * since + n / 7) % 1;
    drawSoft(canvas, 265 + (n % 2 ? 1 : -1) * (12 + 70 * out), 566 - 16 * out, 16 + 30 * out, 0.5 * smoke * Math.sin(Math.PI * out), mist);
  }
  if (gone > TREMBLES && gone < 1) drawSoft(canvas, 265, 560, 130, 0.5 * smoke, ember);
}

/** What stands between the light and the wall is not covered by its own shadow. */
const BEFORE = [
  178, 512, 175, 515, 174, 518, 173, 521, 175, 524, 172, 527, 169, 530, 154, 533, 157, 541, 151, 551, 203, 551, 202, 545, 198, 539, 194,
  536, 187, 533, 190, 529, 190, 524, 187, 519, 183, 512,
];

function drawShadow(canvas: SkCanvas, night: Night, cat: Matter, sky: Sky, art: NightArt) {
  'worklet';
  const { x, size, much } = shadowOf(night.gone, lightIn(night), sky.print);
  if (much > 0.01) {
    // BEFORE is a flat list of x and y, in coordinates of the place, and is closed here to an
    // outline that can be cut out.
    const path = Skia.PathBuilder.Make().moveTo(BEFORE[0], BEFORE[1]);
    for (let i = 2; i < BEFORE.length; i += 2) path.lineTo(BEFORE[i], BEFORE[i + 1]);
    const before = path.close().detach();
    canvas.save();
    // Both clips come before translate and scale, because they are in the place's coordinates;
    // later they would move and grow with the shadow.
    canvas.clipPath(art.wall, ClipOp.Intersect, true);
    canvas.clipPath(before, ClipOp.Difference, true);
    art.shade.setAlphaf(much);
    canvas.translate(x, WALL + 2);
    canvas.scale(size, size);
    canvas.drawPath(art.mouse, art.shade);
    canvas.restore();
    before.dispose();
  }
  const at = frightenedAt(night);
  // At the end a photograph has no cat at all. Otherwise the cat is drawn until it stops running,
  // and is then gone for good.
  if (sky.print && night.gone === 1) return;
  if (night.gone === 1 && !at.runs) return;
  // Pose 0 is the cat that stays; one that runs changes between 1 and 2, eleven times for each
  // unit of beams.
  const pose = at.runs ? 1 + (Math.floor(11 * night.beams) % 2) : 0;
  // who runs away has turned round
  canvas.save();
  canvas.translate(at.x, at.y);
  canvas.scale(at.runs ? -1 : 1, 1);
  // The poses stand side by side in one picture, 79.5 apart, so their middles are at 126.5, 206
  // and 285.5.
  const middle = 126.5 + 79.5 * pose;
  const place = [-at.size * (middle - CATS.x), -at.size * (512.4 - CATS.y), at.size, CATS.detail, at.x, at.y];
  // One pose wide and centred on 0, to keep the neighbouring poses out of the drawing.
  const part = { x: -0.5 * at.size * 79.5, y: place[1], width: at.size * 79.5, height: at.size * CATS.height };
  drawMatter(canvas, cat, place, sky.glowing, night.place.high, sky, art, [part]);
  canvas.restore();
  if (at.runs || sky.print) return;
  const wide = 1.9 + 1.2 * Math.min(1, 2 * night.gone);
  // The eye is left out for 0.14 in every 3.1, which is a blink, until gone passes 0.2: from then
  // on it stays open, and it widens until 0.5.
  if ((night.since + 1) % 3.1 > 0.14 || night.gone > 0.2)
    canvas.drawOval({ x: at.x - 15, y: at.y - 60 * at.size * 0.73, width: 1.6 * wide, height: 2 * wide }, art.eye);
}

/** In their picture: the middle of the first, and how far it is to the next. */
const HEAD = { first: 62.3, each: 71.8, y: 512 };

function drawField(canvas: SkCanvas, night: Night, flowers: Matter, sky: Sky, art: NightArt) {
  'worklet';
  const { gone, own, place, since } = night;
  const light = lightIn(night);
  // The flowers get a higher print as the sun rises, up to 4, while the sky handed in stays as it
  // was.
  const day = { ...sky, print: Math.max(sky.print, 4 * gone) };
  // Once there is a sun they follow it, and before that whatever light there is.
  const sunX = gone > 0 ? own[0] : light.x;
  const looksUp = gone > 0.02 || light.light > 0.1;
  const drawOne = (pose: number, x: number, y: number, size: number, flips: boolean) => {
    'worklet';
    // Moves the middle of the wanted pose to 0: pose 3, for instance, lies at 62.3 + 3 * 71.8, or
    // 277.7. Since x is 0 there, the flip below mirrors a head in its place.
    const at = [-size * (HEAD.first + HEAD.each * pose - FLOWERS.x), -size * (HEAD.y - FLOWERS.y), size, FLOWERS.detail, x, y];
    const part = { x: -0.5 * size * HEAD.each, y: at[1], width: size * HEAD.each, height: size * FLOWERS.height };
    canvas.save();
    canvas.translate(x, y);
    if (flips) canvas.scale(-1, 1);
    drawMatter(canvas, flowers, at, sky.glowing, place.high, day, art, [part]);
    canvas.restore();
  };
  for (const { x, y, size } of HEADS) {
    const far = sunX - x;
    // Pose 2 is for a light within 46 to either side, pose 1 for one farther off. Pose 1 is
    // flipped when the light is on the right.
    const pose = !looksUp ? 0 : Math.abs(far) < 46 ? 2 : 1;
    drawOne(pose, x, y - (pose ? 4 : -4), size, pose === 1 && far > 0);
  }
  // For 2 out of every 3.4, and in a photograph without a pause. The cock has poses 3 and 4 of the
  // same picture.
  const crows = gone === 1 && (sky.print || since % 3.4 < 2);
  drawOne(crows ? 4 : 3, COCK.x, COCK.y - 24 * COCK.size, COCK.size, false);
}

/** A light that somebody leads up is a sun, and all of the sky believes it. */
export function drawSun(canvas: SkCanvas, { gone, own }: Night, { ember, lamp, sun }: NightArt) {
  'worklet';
  // own has to hold at least the x and y of the sun before anything here can be read.
  if (gone <= 0 || own.length < 2) return;
  // The two widest glows keep to a fixed height near the horizon and follow the sun in x only; the
  // third goes with it.
  drawSoft(canvas, own[0], 470, 430 * (0.4 + 0.6 * gone), 0.95 * gone, ember);
  drawSoft(canvas, own[0], 452, 230 * (0.4 + 0.6 * gone), 0.5 * gone, lamp);
  drawSoft(canvas, own[0], own[1], 190 * (0.4 + 0.6 * gone), 0.8 * gone, lamp);
  // it sets behind the edge of the earth, and does not fade before
  sun.setAlphaf(Math.min(1, 12 * gone));
  canvas.drawCircle(own[0], own[1], 22 + 8 * gone, sun);
}

/** Who and what a place has that does not stay as it is. */
export function drawFigures(canvas: SkCanvas, night: Night, sky: Sky, art: NightArt) {
  'worklet';
  // Five of the places need this picture; as long as it is not there, their figures are left out
  // and the rest of the night is still drawn.
  const { walker } = art;
  switch (night.place.name) {
    case 'sea':
      if (walker) drawSea(canvas, night, walker, sky, art);
      break;
    case 'square':
      drawSquare(canvas, night, sky, art);
      break;
    case 'street':
      drawStreet(canvas, night, art);
      break;
    case 'pond':
      drawFrogs(canvas, night, sky, art);
      break;
    case 'pass':
      if (walker) drawBell(canvas, night, walker, sky, art);
      break;
    case 'patch':
      drawBean(canvas, night, sky, art);
      break;
    case 'launch':
      if (walker) drawRocket(canvas, night, walker, sky, art);
      break;
    case 'barn':
      if (walker) drawShadow(canvas, night, walker, sky, art);
      break;
    case 'field':
      if (walker) drawField(canvas, night, walker, sky, art);
  }
}

/** A firefly, and the line of light that one sees behind it. */
export function drawGuide(canvas: SkCanvas, night: Night, { worm, lamp, moth, ring }: NightArt) {
  'worklet';
  // While a torch is held, which an id of 0 or more tells, the firefly stays away.
  if (!night.guide || night.torch.id >= 0 || !isShown(night)) return;
  const at = guideAt(night);
  if (!at) return;
  const { hops, blinks, tail = 0.18 } = night.guide;
  // One that hops or blinks gets no line behind it, just the glow and the dot.
  if (!hops && !blinks) {
    const path = Skia.PathBuilder.Make().moveTo(at.x, at.y);
    const parts = tail > 0.2 ? 26 : 9;
    for (let n = 1; n <= parts; n++) {
      // Looks back in time in equal steps: with the usual tail of 0.18 there are nine, 0.02 apart.
      // Where the past has no answer, the line ends early.
      const past = guideAt(night, (tail * n) / parts);
      if (!past) break;
      path.lineTo(past.x, past.y);
      drawSoft(canvas, past.x, past.y, 13, at.much * 0.3 * (1 - n / (parts + 1)), lamp);
    }
    const way = path.detach();
    ring.setAlphaf(0.4 * at.much);
    canvas.drawPath(way, ring);
    way.dispose();
  }
  // From wide to small, so that the bright dot lies on top of its glow and of the line.
  drawSoft(canvas, at.x, at.y, 24, 0.9 * at.much, worm);
  drawSoft(canvas, at.x, at.y, 12, at.much, lamp);
  moth.setAlphaf(at.much);
  canvas.drawCircle(at.x, at.y, 2.2, moth);
}
