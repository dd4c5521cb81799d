/*
 * Prepares the brushes, outlines and still pictures that a block needs around it, and draws them
 * frame by frame. `paintExtras` does the costly painting once and picks by `thing` what to paint;
 * the draw functions are worklets that read the state of the `Ice` and stamp what is ready. A
 * picture that a block lacks is undefined, and its draw function returns at once. The paints are
 * shared and changed while drawing, so alpha and width have to be set before each use that depends
 * on them. `freeExtras` disposes of the images at the end.
 */
import {
  BlendMode,
  ClipOp,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkImage,
  Skia,
  type SkPaint,
  type SkPath,
} from '@shopify/react-native-skia';
import { across, around, colourShare, evenly, fill, inside, line, newPaint, onto, oval, polygon, shape } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { drawSprites, newSprites, putSprite, type Sprites, square } from '@/kit/canvas/sprites';
import { drawStamp, paintStill, type Still } from '@/kit/canvas/still';
import { drawWindow } from '@/kit/canvas/windowLight';
import { smoothstep } from '@/kit/numbers/random';
import type { Ice } from './ice';
import { BOX, type Thing } from './looks';
import { glintOf } from './sim';
import { BUBBLES, bubbleAt } from './ways/bubbles';
import { CUT, CUTS } from './ways/halve';
import { LARGE, loneliness, PIECES } from './ways/join';
import { ROUND } from './ways/song';
import { LAYER, LAYERS } from './ways/years';

/** What some blocks have around them: only what this one needs is painted. */
export type Extras = {
  /** Two folds, and the light on them. */
  wool: SkPaint[];
  /**
   * Shared by the cut, the song and the seams between layers. Each sets its alpha first; `drawCut`
   * also changes its width, and that stays.
   */
  edge: SkPaint;
  glow: SkPaint;
  window?: Still;
  rainbow?: Still;
  /**
   * Empty rather than undefined for other blocks, so `freeExtras` can spread it. `drawPieces` has
   * no check of its own and expects one for each of `PIECES`.
   */
  pieces: Still[];
  /** What they were before, as light on the wall. */
  whole?: Still;
  /**
   * Whoever stamps with it sets its alpha first, since it still has that of the last stamp.
   */
  lamp: SkPaint;
  finds?: Sprites;
  lenses?: Sprites;
  air?: Sprites;
  /** The upper side of a block, and what is below its edge. */
  lid: SkPath;
  /**
   * Two outlines each, left and right of the front corner, because each side has an upper edge
   * with its own slope.
   */
  below: SkPath[];
  /** One layer of it. */
  band: SkPath[];
};

/** The light of a window, as it falls on a wall. */
const paintWindow = (dark: boolean) =>
  paintStill(
    [-90, -100, 180, 200],
    (canvas) => drawWindow(canvas, { x: -53, y: -66, scale: 0.57 }, dark ? '#CFE6FF' : '#FFF6D8', dark ? 0.34 : 0.62),
    1,
  );

/**
 * From the outermost arc to the innermost.
 */
const SPECTRUM = ['#FF4F5E', '#FF9A3D', '#FFE14D', '#58DB86', '#3FA9F5', '#8A5FEA'];
/** Lies on the dish, where the ice has bent the light apart. */
const paintRainbow = () =>
  paintStill(
    [-170, -70, 340, 140],
    (canvas) => {
      // Pressed flat, so that the arc seems to lie on the dish and not to stand up.
      canvas.scale(1, 0.42);
      SPECTRUM.forEach((ink, n) => {
        // Widths go 250, 216, 182 and so on down to 80, so the bands are 17 apart at the sides.
        // Their tops, at 150 - size, go from -100 to 70 before the scaling.
        const size = 250 - 34 * n;
        // It starts at 200 degrees and sweeps 140, over the top to 340: the lowest 20 degrees at
        // either end of the upper half are left out.
        const arc = Skia.PathBuilder.Make().addArc({ x: -size / 2, y: 150 - size, width: size, height: 1.5 * size }, 200, 140);
        canvas.drawPath(arc.detach(), line(ink, 22, 0.62, 7));
      });
    },
    1,
  );

/** A broken piece of it, with the light in its edges. */
const paintPiece = (image: SkImage, corners: (typeof PIECES)[number]['corners'], [mx, my]: readonly [number, number]) =>
  paintStill([-80, -80, 160, 160], (canvas) => {
    // Puts the middle of the piece at 0, 0, so that `drawPieces` can place it and turn it around
    // that middle.
    canvas.translate(-mx, -my);
    const outline = polygon(corners);
    inside(canvas, outline, () => {
      // In a layer of their own the strokes blend with this piece of the image alone.
      canvas.saveLayer();
      const whole = Skia.XYWHRect(0, 0, image.width(), image.height());
      // One third twice is the Mitchell filter: smooth when enlarged, without hard steps.
      canvas.drawImageRectCubic(image, whole, Skia.XYWHRect(BOX.x, BOX.y, BOX.width, BOX.height), 1 / 3, 1 / 3);
      canvas.drawPath(outline, onto(line('#3F86BE', 5, 0.55)));
      canvas.drawPath(outline, onto(line('#FFFFFF', 2.2, 0.95)));
      canvas.restore();
    });
  });

/** Painted coarsely, it is soft. */
const paintWhole = (image: SkImage, dark: boolean) =>
  paintStill(
    [-100, -100, 200, 170],
    (canvas) => {
      const light = newPaint();
      // SrcIn keeps the alpha of the image and replaces its colours with this one, so only a
      // silhouette is left.
      light.setColorFilter(Skia.ColorFilter.MakeBlend(Skia.Color(dark ? '#A9D2F8' : '#FFFFFF'), BlendMode.SrcIn));
      const all = Skia.XYWHRect(0, 0, image.width(), image.height());
      canvas.drawImageRectOptions(
        image,
        all,
        Skia.XYWHRect(BOX.x, BOX.y, BOX.width, BOX.height),
        FilterMode.Linear,
        MipmapMode.Linear,
        light,
      );
    },
    0.6,
  );

/** What the winters have kept: a leaf, a feather, a coin, a shell and a flower. */
const FINDS: readonly ((canvas: SkCanvas) => void)[] = [
  (canvas) => {
    const leaf = shape('M0 16C-3 8-15 12-17 5L-11 2L-16-6L-7-5L-6-12L0-18L6-12L7-5L16-6L11 2L17 5C15 12 3 8 0 16Z');
    canvas.drawPath(leaf, across([-14, -14], [14, 14], evenly(['#F7B04A', '#E5672E', '#B8371F'])));
    canvas.drawPath(shape('M0 21V-12M0 4L-10-2M0 4L10-2'), line('#8E2C18', 1.3, 0.8));
  },
  (canvas) => {
    canvas.rotate(38, 0, 0);
    const feather = shape('M0-22C9-12 9 6 1 17C-8 8-9-10 0-22Z');
    canvas.drawPath(feather, across([-8, -14], [8, 14], evenly(['#FFFFFF', '#DCE8F5', '#7E9BC4'])));
    canvas.drawPath(shape('M0-20L1 24M1 4L7-2M0 10L-6 3M0-4L6-10M0 0L-7-7'), line('#5B78A4', 1.1, 0.8));
  },
  (canvas) => {
    // Seen at a slant: everything after this is squashed, and the darker disc 3 lower shows as the
    // thickness of the coin.
    canvas.scale(1, 0.72);
    canvas.drawCircle(0, 3, 15, fill('#8A5A16'));
    canvas.drawCircle(0, 0, 15, across([-12, -12], [12, 12], evenly(['#FFE9A0', '#E8B23E', '#B97A1E'])));
    canvas.drawCircle(0, 0, 11, line('#9A6418', 1.4, 0.7));
    canvas.drawPath(shape('M-5 5L-6-5L-2-1L0-7L2-1L6-5L5 5Z'), fill('#9A6418', 0.8));
  },
  (canvas) => {
    const shell = shape('M0 14C-7 14-9 11-8 8C-20 2-17-15 0-16C17-15 20 2 8 8C9 11 7 14 0 14Z');
    canvas.drawPath(shell, across([-12, -14], [12, 12], evenly(['#FFF4EA', '#FBC9B4', '#DE8574'])));
    canvas.drawPath(shape('M0 9V-14M-3 9L-8-12M3 9L8-12M-6 7L-14-6M6 7L14-6'), line('#C46E5F', 1.1, 0.7));
  },
  (canvas) => {
    // a snail of stone, older than anybody
    canvas.drawCircle(1, 1.5, 16, fill('#5F5548', 0.9));
    canvas.drawCircle(0, 0, 16, across([-12, -12], [12, 14], evenly(['#EFE2C6', '#C4AE88', '#8A7658'])));
    canvas.drawPath(shape('M15 2C13 14-10 15-11 0C-11-11 7-12 8-1C8 7-5 7-5 0C-5-4 2-5 2-1'), line('#6E5C42', 2.2, 0.85));
    // Twelve ribs half a radian apart make 6 of the 6.28 of a full round. The outer end is 0.1
    // further round than the inner one, which slants them.
    for (let n = 0; n < 12; n++)
      canvas.drawPath(
        shape(`M${10 * Math.cos(n / 2)} ${10 * Math.sin(n / 2)}L${15 * Math.cos(n / 2 + 0.1)} ${15 * Math.sin(n / 2 + 0.1)}`),
        line('#6E5C42', 1, 0.5),
      );
  },
];

/** A large drop on the window that one looks through. */
function paintLens(canvas: SkCanvas) {
  const drop = shape('M0-34C14-22 27-6 25 12C22 32-22 32-25 12C-27-6-14-22 0-34Z');
  canvas.drawPath(drop, across([-14, -30], [16, 30], [[0, '#3C78A8', 0.34], [0.55, '#BFE6F8', 0.24], [1, '#FFFFFF', 0.6]])); // biome-ignore format: short
  canvas.drawPath(drop, line('#FFFFFF', 1.4, 0.5));
  canvas.drawPath(shape('M-13 2C-14-8-8-16-3-21'), line('#FFFFFF', 4.5, 0.9, 0.6));
}

/** Air in ice: bright at its rim, and where the window is. */
function paintAir(canvas: SkCanvas) {
  // Almost clear in the middle and brightest at 0.88 of the radius, so it reads as a hollow and
  // not as a ball.
  canvas.drawCircle(0, 0, 15, around([0, 0], 15, [[0, '#DFF5FF', 0.1], [0.66, '#BFE6FA', 0.26], [0.88, '#FFFFFF', 0.9], [1, '#5FA2D2', 0.7]])); // biome-ignore format: short
  canvas.drawOval(oval(-5, -6, 4.2, 3), fill('#FFFFFF', 0.95, 0.6));
  canvas.drawOval(oval(5, 7, 4.5, 2.2), fill('#FFFFFF', 0.5, 0.8));
}

/** The upper edge of the block: to the left, at its front corner, to the right. */
const EDGE = [
  [-170, -182],
  [56, -151],
  [170, -225],
] as const;

/** To the left and to the right of its front corner, so far down. Corners that only point outwards are clipped at no cost. */
const sides = (down: number) =>
  [0, 1].map((n) => {
    // With `down` 300 the left one is (-170, -182), (56, -151), (56, 149), (-170, 118). Both share
    // the line at x 56, so they meet without overlapping.
    const [[ax, ay], [bx, by]] = [EDGE[n], EDGE[n + 1]];
    return polygon([[ax, ay], [bx, by], [bx, by + down], [ax, ay + down]]); // biome-ignore format: short
  });

const WOOL = { light: ['#D1403D', '#B83638', '#E0625A'], dark: ['#93302F', '#82282B', '#A04542'] } as const;

/**
 * `image` is the picture of the thing, used here only for the swan: its pieces and its silhouette
 * are cut from it. The result owns its images until `freeExtras` gets it.
 */
export function paintExtras(thing: Thing, image: SkImage, dark: boolean): Extras {
  const lamp = newPaint();
  if (dark) lamp.setColorFilter(colourShare(0.62, 0.7, 0.8));
  const [fold, other, light] = WOOL[dark ? 'dark' : 'light'];
  return {
    wool: [line(fold, 17), line(other, 17), line(light, 4)],
    edge: line('#FFFFFF', 1.6),
    glow: softLight('#F4FCFF'),
    window: thing === 'chameleon' ? paintWindow(dark) : undefined,
    rainbow: thing === 'chameleon' ? paintRainbow() : undefined,
    pieces: thing === 'swan' ? PIECES.map(({ corners, middle }) => paintPiece(image, corners, middle)) : [],
    whole: thing === 'swan' ? paintWhole(image, dark) : undefined,
    lamp,
    finds: thing === 'dinosaur' ? newSprites(FINDS.length, square(52), FINDS.length, (canvas, n) => FINDS[n](canvas)) : undefined,
    lenses: thing === 'elephant' ? newSprites(1, square(76), 12, paintLens) : undefined,
    air: thing === 'bottle' ? newSprites(1, square(44), BUBBLES.length, paintAir) : undefined,
    lid: polygon([[-170, -290], ...EDGE, [170, -290]]),
    below: sides(300),
    band: sides(LAYER),
  };
}

/**
 * Nothing may be drawn with these extras afterwards. What was never painted is skipped.
 */
export function freeExtras({ window, rainbow, whole, pieces, finds, lenses, air }: Extras) {
  'worklet';
  for (const still of [window, rainbow, whole, ...pieces]) still?.image.dispose();
  for (const sprites of [finds, lenses, air]) sprites?.dots.image.dispose();
}

/** It comes out of the ice, and hangs down. */
export function drawScarf(canvas: SkCanvas, { scarf }: Ice, { wool }: Extras, shade: SkPaint) {
  'worklet';
  const [fold, other, light] = wool;
  const last = scarf.length - 1;
  // No knots, no scarf: `last` is -1 then.
  if (last < 0) return;
  for (let n = 1; n <= last; n++) drawLight(canvas, scarf[n].x + 5, scarf[n].y + 6, 24, 0.3, shade);
  // its fringe
  const [a, b] = [scarf[last - 1], scarf[last]];
  // Two knots in the same place would divide by 0; with 1 the direction is 0, 0 and the fringe
  // shrinks to a point instead of becoming NaN.
  const long = Math.hypot(b.x - a.x, b.y - a.y) || 1;
  const [dx, dy] = [(b.x - a.x) / long, (b.y - a.y) / long];
  // Borrowed for the thin threads. It has to be 17 again before the stripes below, as the paint
  // outlives this call.
  other.setStrokeWidth(3);
  for (let n = -2; n < 3; n++) {
    // (-dy, dx) is across the scarf, so the five threads start from -6.8 to 6.8 beside its end,
    // within its width of 17. Each runs on for 16 and spreads a little outwards.
    const [x, y] = [b.x - 3.4 * n * dy, b.y + 3.4 * n * dx];
    canvas.drawLine(x, y, x + 16 * dx - 0.8 * n * dy, y + 16 * dy + 0.8 * n * dx, other);
  }
  other.setStrokeWidth(17);
  for (let n = 0; n < last; n++) canvas.drawLine(scarf[n].x, scarf[n].y, scarf[n + 1].x, scarf[n + 1].y, n % 2 ? fold : other);
  // In a pass of its own after all the stripes, or the next stripe would cover the end of each
  // highlight.
  for (let n = 0; n < last; n++) canvas.drawLine(scarf[n].x - 3.5, scarf[n].y - 1, scarf[n + 1].x - 3.5, scarf[n + 1].y - 1, light);
}

/** The cut so far, and a light that runs down where it wants to be. */
export function drawCut(canvas: SkCanvas, ice: Ice, { edge, glow }: Extras) {
  'worklet';
  const { marks, time } = ice;
  // The first and the last mark are not drawn.
  for (let n = 1; n < CUTS - 1; n++) {
    if (marks[n] <= 0) continue;
    // A mark of 0.5 gives an alpha of 0.575 and a width of 2.5; deeper cuts are brighter and
    // wider.
    edge.setAlphaf(0.25 + 0.65 * marks[n]);
    edge.setStrokeWidth(0.8 + 3.4 * marks[n]);
    const y = CUT.y + CUT.each * n;
    // Odd pieces lean one way and even ones the other: 1 ends at -1.2, where 2 begins, so the cut
    // is one jagged line without gaps.
    canvas.drawLine(CUT.x + (n % 2 ? 1.2 : -1.2), y, CUT.x + (n % 2 ? -1.2 : 1.2), y + CUT.each, edge);
  }
  const glint = glintOf(ice);
  if (glint <= 0) return;
  // From top to bottom in two seconds. It fades in over the first 0.15 and out over the last,
  // which hides the jump back to the top.
  const run = (0.5 * time) % 1;
  drawLight(
    canvas,
    CUT.x,
    CUT.y + CUT.each * CUTS * run,
    34,
    0.9 * Math.min(1, 2 * glint) * smoothstep(0, 0.15, run) * smoothstep(1, 0.85, run),
    glow,
  );
}

/** What the ice makes of the sun. */
export function drawRainbow(canvas: SkCanvas, { marks, sunny, shell, left }: Ice, { rainbow, lamp }: Extras) {
  'worklet';
  if (!rainbow || sunny < 0.02 || shell >= 1) return;
  // Brighter with more sun and with less ice: at `sunny` 0.5, `shell` 0 and `left` 0.85 it is 0.7
  // * 1 * 0.725, about 0.51. From `left` 0.7 downwards the last factor is full.
  lamp.setAlphaf(Math.min(1, 1.4 * sunny) * (1 - shell) * (0.45 + 0.55 * smoothstep(1, 0.7, left)));
  // `marks` 0 and 1 are where `drawSun` puts the window. The rainbow goes against it: 100 to the
  // right moves it 55 to the left and turns it by -8 degrees.
  drawStamp(canvas, rainbow, 66 - 0.55 * marks[0], 38 - 0.06 * marks[1], 0.95, lamp, 9 - 0.08 * marks[0]);
}

export function drawSun(canvas: SkCanvas, { marks, sunny }: Ice, { window, lamp }: Extras) {
  'worklet';
  if (!window) return;
  lamp.setAlphaf(0.55 + 0.3 * sunny);
  drawStamp(canvas, window, marks[0], marks[1], 1, lamp);
}

/** It shows what they make together, until they do. */
export function drawWhole(canvas: SkCanvas, { does, free, still, time }: Ice, { whole, lamp }: Extras) {
  'worklet';
  if (!whole || does > 2) return;
  // Breathes between 0.3 and 0.42, and stays at 0.36 when nothing should move or the thing is
  // free.
  const shines = 0.36 + (still || free ? 0 : 0.06 * Math.sin(1.1 * time));
  // `does` is -1 until it happens, which gives the full light; it fades from 0.4 to 2 seconds
  // after.
  lamp.setAlphaf(shines * smoothstep(2, 0.4, does));
  drawStamp(canvas, whole, 0, -156, 1, lamp);
}

/** Lying in the dish, and turning to where they fit. */
export function drawPieces(canvas: SkCanvas, ice: Ice, { pieces, lamp, glow }: Extras, shade: SkPaint) {
  'worklet';
  const { at, marks, hold, calls } = ice;
  const glint = glintOf(ice);
  lamp.setAlphaf(1);
  // All shadows come before all pieces, so that none falls on a neighbour.
  for (let n = 0; n < PIECES.length; n++) {
    const [mx, my] = PIECES[n].middle;
    drawLight(canvas, at[2 * n] + LARGE * mx + 8, at[2 * n + 1] + LARGE * my + 16, 58, 0.3, shade);
  }
  for (let n = 0; n < PIECES.length; n++) {
    const { middle, turn } = PIECES[n];
    const [x, y] = [at[2 * n] + LARGE * middle[0], at[2 * n + 1] + LARGE * middle[1]];
    // Up to 12 it lies straight, from 95 on it has its whole `turn`, and in between it swings into
    // place.
    const alone = smoothstep(12, 95, loneliness(marks, n));
    // `hold.x` is the number of the piece here, not a place. Pieces with the same third mark as
    // the held one are lifted with it.
    const held = hold.id >= 0 && marks[3 * hold.x + 2] === marks[3 * n + 2];
    drawStamp(canvas, pieces[n], x, y - (held ? 7 : 0), LARGE, lamp, (180 / Math.PI) * turn * alone);
    // The flash after an answer adds 0.5 at first and only about 0.07 half a second later.
    drawLight(canvas, x, y, 46, 0.5 * glint + 0.5 * Math.exp(-4 * calls), glow);
  }
}

/** What lay between the layers: on the ice, with the layer that falls, and then on the water. */
export function drawFinds(canvas: SkCanvas, { marks, slabs, time, still, free }: Ice, { finds }: Extras) {
  'worklet';
  if (!finds) return;
  // `marks[0]` counts the layers that are gone. If it is 0 though the thing is free, all finds are
  // out.
  for (let n = 0; n < Math.min(marks[0] || (free ? LAYERS : 0), FINDS.length); n++) {
    // Find `n` lies on top of layer `n + 1`: it shows once `n + 1` layers are gone, rides along
    // while that layer falls, and floats after that.
    const slab = slabs.find(({ layer }) => layer === n + 1);
    const [lx, ly] = [n === 4 ? 62 : 6 + 14 * Math.sin(5 * n), -197 + LAYER * (n + 1)];
    if (slab) putSprite(finds, n, lx + slab.x, ly + slab.y, 0.85);
    else if (marks[0] === n + 1 && !free) putSprite(finds, n, lx, ly, 0.85);
    else {
      // From 0.15 to 2.87 radians for the five, where the sine is positive: they float spread
      // along the front of the dish, from x 136 to -133.
      const turn = 0.15 + 0.68 * n;
      const bob = still ? 0 : 1.6 * Math.sin(1.7 * time + 2 * n);
      putSprite(finds, n, 138 * Math.cos(turn), 16 + 46 * Math.sin(turn) + bob, 0.7);
    }
  }
  drawSprites(canvas, finds);
}

export function drawAir(canvas: SkCanvas, ice: Ice, { air, glow }: Extras) {
  'worklet';
  if (!air) return;
  const glint = glintOf(ice);
  for (let n = 0; n < BUBBLES.length; n++) {
    const risen = ice.marks[n];
    // Below 0 a bubble is not there any more, at 0 it has not set off, and above that it is
    // rising. Only those that have not set off glint.
    if (risen < 0) continue;
    const [x, y] = bubbleAt(n, risen);
    if (risen === 0) drawLight(canvas, x, y, 30, 0.8 * glint, glow);
    putSprite(air, 0, x, y, BUBBLES[n][2]);
  }
  drawSprites(canvas, air);
}

/** Light that goes round with the finger, or shows that one might. */
export function drawSong(canvas: SkCanvas, ice: Ice, { edge, glow }: Extras) {
  'worklet';
  const { song, time } = ice;
  // Without a song the glint alone keeps the circling light going; the rings depend on `song` and
  // stay unseen.
  const there = Math.max(song, 0.8 * glintOf(ice));
  if (there < 0.03) return;
  for (let n = 0; n < 3; n++) {
    // Three rings, a third of a round apart, grow from 30 to 114 and fade at both ends, so none
    // pops up or vanishes suddenly.
    const wave = (1.1 * time + n / 3) % 1;
    edge.setAlphaf(0.75 * song * (1 - wave) * smoothstep(0, 0.2, wave));
    canvas.drawCircle(ROUND.x, ROUND.y, 30 + 84 * wave, edge);
  }
  const turn = 4.2 * time;
  drawLight(canvas, ROUND.x + 62 * Math.cos(turn), ROUND.y + 58 * Math.sin(turn), 36, 0.85 * there, glow);
}

export function drawLenses(canvas: SkCanvas, { drops }: Ice, { lenses }: Extras) {
  'worklet';
  if (!lenses) return;
  // Compared with undefined because `near` counts seconds and may be 0 for a drop that has just
  // hit.
  for (const { x, y, size, near } of drops) if (near !== undefined) putSprite(lenses, 0, x, y, 0.4 * size);
  drawSprites(canvas, lenses);
}

/** Draws the block in one piece or in several: `stamp` draws all of it. */
export function drawParts(
  canvas: SkCanvas,
  { block, marks, top, slabs, shell, free }: Ice,
  { lid, below, band, edge }: Extras,
  stamp: (opacity?: number) => void,
) {
  'worklet';
  if (block.thing === 'butterfly' && shell > 0) {
    // two halves lean away from each other, and sink
    for (const way of [-1, 1]) {
      canvas.save();
      // At `shell` 0.5 each half is 29 aside, 17.5 lower and leans by 17 degrees. The square makes
      // it part first and sink later.
      canvas.translate(58 * way * shell, 70 * shell * shell);
      canvas.rotate(way * 34 * shell, 70 * way, 20);
      // Clipped after the moves, so the cut edge travels and leans with its half. Both halves end
      // at `CUT.x`.
      canvas.clipRect({ x: way < 0 ? -170 : CUT.x, y: -300, width: way < 0 ? 170 + CUT.x : 170, height: 420 }, ClipOp.Intersect, true);
      stamp();
      canvas.restore();
    }
    return;
  }
  if (block.thing !== 'dinosaur') return stamp();
  const gone = free ? LAYERS : marks[0];
  // The topmost layer is pushed aside but has not fallen, so it must be drawn apart from the rest.
  const moves = top.x !== 0 && gone < LAYERS;
  // its foot is narrower than its top
  const cover = (layer: number, opacity = 1) => {
    // The picture moves down together with the clip: the upper side of the whole block serves as
    // the upper side of any layer. Each layer down is 1.45 percent narrower, so layer 2 is 0.971
    // wide.
    canvas.save();
    canvas.translate(0, LAYER * layer);
    canvas.scale(1 - 0.0145 * layer, 1);
    canvas.clipPath(lid, ClipOp.Intersect, true);
    stamp(opacity);
    canvas.restore();
  };
  const side = (outlines: readonly SkPath[], layer: number, opacity = 1) => {
    for (const outline of outlines) {
      canvas.save();
      canvas.translate(0, LAYER * layer);
      // Hard edges, as two soft ones would leave a faint seam where the sides meet.
      canvas.clipPath(outline, ClipOp.Intersect, false);
      // Only the clip has moved; the picture goes back, so the sides show the ice that really is
      // at that height.
      canvas.translate(0, -LAYER * layer);
      stamp(opacity);
      canvas.restore();
    }
  };
  // With 2 gone and the next one moving, the standing block starts at layer 3, and `slab` draws
  // layer 2 on its own.
  const ground = moves ? gone + 1 : gone;
  side(below, ground);
  edge.setAlphaf(0.34);
  // Seams between the layers still standing, narrowed like their covers. Once the shell slides
  // they are left out.
  for (let layer = ground + 1; layer <= LAYERS && shell === 0; layer++) {
    const [share, down] = [1 - 0.0145 * layer, LAYER * layer];
    canvas.drawLine(-130 * share, down - 176, 54 * share, down - 151, edge);
    canvas.drawLine(54 * share, down - 151, 131 * share, down - 199, edge);
  }
  cover(ground);
  const slab = (layer: number, x: number, y: number, turn: number) => {
    // Fades while it falls: layer 0 is solid down to y 60 and gone at 165. Lower layers start
    // lower, so they fade sooner.
    const opacity = smoothstep(165 - LAYER * layer, 60 - 0.5 * LAYER * layer, y);
    canvas.save();
    canvas.translate(x, y);
    if (turn) canvas.rotate((180 / Math.PI) * turn, 0, -170 + LAYER * layer);
    side(band, layer, opacity);
    cover(layer, opacity);
    canvas.restore();
  };
  if (moves) slab(gone, top.x, 0, 0);
  for (const { x, y, turn, layer } of slabs) slab(layer, x, y, turn);
}
