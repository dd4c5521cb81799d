/*
 * Paints the pictures for one kind of particle onto a single sheet and later draws all its
 * particles from that sheet in one go. paintParticles looks up the look of the kind, fills a grid
 * of cells and sets aside one sprite and one place for each particle. For each frame,
 * drawParticles asks poseOf where a particle is, picks a cell for it, and overwrites those sprites
 * and places before drawing. They are shared from frame to frame, so one ParticleArt serves one
 * drawing at a time.
 */
import { BlendMode, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { across, around, fill, inside, line, mottle, newPaint, onto, shape } from '@/kit/canvas/brush';
import { type Dots, drawDots } from '@/kit/canvas/dots';
import { drawLight, softLight } from '@/kit/canvas/light';
import { paintStill } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { BLACK, type Colour, mix, parseColor, WHITE } from '@/kit/numbers/colour';
import type { ParticleKind, SceneMood } from './moods';
import { COUNTS, type ParticleSeed, poseOf, sow } from './particles';

/** How a kind looks: pictures in rows, each around (0, 0) with a radius of 1, and so much `room` around it. */
type Look = {
  /**
   * Half the width of a cell, in radii. What is painted farther out than this would spill into the
   * neighbouring cell.
   */
  room: number;
  /** Pixels for each radius. */
  detail: number;
  opacity: number;
  columns?: number;
  /**
   * Rows come in pairs for what tumbles, the front first and then the back, and pictureOf counts
   * on that order.
   */
  rows?: number;
  paint: (canvas: SkCanvas, ink: Colour, column: number, row: number) => void;
};

/** What tumbles is painted from its edge to its front, and below that from behind. */
const TILTS = 8;
const LEAF_INKS: Colour[] = [
  [232, 150, 74],
  [206, 88, 48],
  [238, 186, 84],
];

/** A spark in its own light. */
const glow = (reach: number, halo: number, core = 0.95): Look => ({
  room: reach,
  detail: 9,
  opacity: 1,
  paint(canvas, ink) {
    drawLight(canvas, 0, 0, reach, halo, softLight(ink));
    drawLight(canvas, 0, 0, 0.5 * reach, halo, softLight(ink));
    // A weaker core is also less white and gets a larger last value: 0.505 for 0.7, against 0.2925
    // for 0.95.
    canvas.drawCircle(0, 0, 1, fill(mix(ink, WHITE, 0.4 * core), core, 1.1 - 0.85 * core));
  },
});

const LOOKS: Record<ParticleKind, Look> = {
  fireflies: glow(5, 0.5),
  motes: glow(4, 0.4, 0.7),
  stars: glow(3.5, 0.3),
  // The nearer, the softer.
  snow: {
    room: 2,
    detail: 12,
    opacity: 0.88,
    columns: 3,
    // A higher column is for a larger flake: column 2 has a radius of 0.84, an opacity of 0.6 and
    // the softest edge.
    paint: (canvas, ink, column) => canvas.drawCircle(0, 0, 1 - 0.08 * column, fill(ink, 1 - 0.2 * column, 0.16 + 0.24 * column)),
  },
  petals: { room: 1.15, detail: 26, opacity: 0.95, columns: TILTS, rows: 2, paint: paintPetal },
  leaves: { room: 1.2, detail: 26, opacity: 0.96, columns: TILTS, rows: 2 * LEAF_INKS.length, paint: paintLeaf },
  bubbles: { room: 1.15, detail: 20, opacity: 0.85, paint: paintBubble },
  rain: {
    room: 1.1,
    detail: 26,
    opacity: 0.5,
    paint(canvas, ink) {
      const drop = across(
        [0.16, -1],
        [-0.16, 1],
        [
          [0, ink, 0],
          [1, ink],
        ],
      );
      canvas.drawPath(shape('M.16-1L-.2 .94Q-.17 1.04-.08 .98Z'), drop);
    },
  },
  mist: { room: 1.6, detail: 40, opacity: 0.7, columns: 3, paint: paintPuff },
};

/**
 * From 0.1 in column 0 to 1 in column 7. It never reaches 0, which would flatten the picture to
 * nothing.
 */
const tiltOf = (column: number) => 0.1 + (0.9 * column) / (TILTS - 1);

/** Broad at its end, with a notch, and deeper in colour where it grew. */
function paintPetal(canvas: SkCanvas, ink: Colour, column: number, row: number) {
  const behind = row === 1;
  const deep = mix(ink, [226, 120, 150], 0.3);
  const light = behind ? mix(ink, deep, 0.5) : mix(ink, WHITE, 0.5);
  const paint = across(
    [-1, 0],
    [1, 0],
    [
      [0, behind ? mix(deep, BLACK, 0.08) : deep],
      [0.45, ink],
      [1, light],
    ],
  );
  canvas.scale(1, tiltOf(column));
  canvas.drawPath(
    shape('M-1 0C-.7-.2-.45-.62 .2-.62C.62-.62 .95-.36 .98-.12Q.9-.03 .84 0Q.9 .03 .98 .12C.95 .36 .62 .62 .2 .62C-.45 .62-.7 .2-1 0Z'),
    paint,
  );
}

const LEAF =
  'M-.62 0C-.5-.14-.42-.34-.2-.4L-.18-.32C-.02-.5 .14-.52 .3-.42L.28-.34C.5-.38 .66-.22 .98 0C.66 .22 .5 .38 .28 .34L.3 .42C.14 .52-.02 .5-.18 .32L-.2 .4C-.42 .34-.5 .14-.62 0Z';

function paintLeaf(canvas: SkCanvas, _: Colour, column: number, row: number) {
  // Rows 0 and 1 share the first ink, 2 and 3 the second, 4 and 5 the third; the odd one of each
  // pair is the back.
  const ink = LEAF_INKS[row >> 1];
  const behind = row % 2 === 1;
  const body = behind ? mix(ink, [150, 104, 70], 0.35) : ink;
  canvas.scale(1, tiltOf(column));
  canvas.drawPath(shape('M-1 .05Q-.8 .05-.6 0L.6 0L-.6 .03Q-.8 .1-1 .09Z'), fill(mix(body, BLACK, 0.35)));
  const blade = shape(LEAF);
  // The two stops close to the middle make a sharp step along the midrib, so one half of the blade
  // lies in shade.
  canvas.drawPath(
    blade,
    across(
      [0, -0.5],
      [0, 0.5],
      [
        [0, mix(body, WHITE, 0.22)],
        [0.49, body],
        [0.51, mix(body, BLACK, 0.1)],
        [1, mix(body, BLACK, 0.2)],
      ],
    ),
  );
  // The last side veins would end at (0.72, 0.38), beyond the narrowing blade, so they are kept
  // within its outline.
  inside(canvas, blade, () => {
    const vein = line(mix(body, BLACK, 0.3), 0.035, 0.6);
    canvas.drawLine(-0.7, 0, 0.95, 0, vein);
    for (const x of [-0.4, -0.1, 0.2, 0.48]) for (const side of [-1, 1]) canvas.drawLine(x, 0, x + 0.24, 0.38 * side, vein);
  });
}

/** A skin of light: bright at its rim, with the surface mirrored above. */
function paintBubble(canvas: SkCanvas, ink: Colour) {
  const skin = around([0, 0], 1, [
    [0, ink, 0.05],
    [0.7, ink, 0.12],
    [0.9, ink, 0.55],
    [0.97, WHITE, 0.8],
    [1, ink, 0],
  ]);
  canvas.drawCircle(0, 0, 1, skin);
  canvas.drawPath(shape('M-.66-.3C-.54-.6-.3-.72-.02-.72C-.28-.6-.46-.44-.56-.2C-.6-.16-.68-.2-.66-.3Z'), fill(WHITE, 0.85, 0.04));
  canvas.drawCircle(0.4, 0.48, 0.1, fill(WHITE, 0.5, 0.04));
}

/** A wisp of vapour, thinned by chance. */
function paintPuff(canvas: SkCanvas, ink: Colour, column: number) {
  // Spans the whole cell, so it has to match the `room` of 1.6 that mist has in LOOKS.
  const box = Skia.XYWHRect(-1.6, -1.6, 3.2, 3.2);
  // DstIn thins whatever is already there. The layer confines that to this wisp; without it the
  // neighbours on the sheet would be affected.
  canvas.saveLayer(undefined, box);
  // The squashing is undone before the mottling, which has to cover the full box.
  canvas.save();
  canvas.scale(1, 0.62);
  drawLight(canvas, 0, 0, 1.55, 1, softLight(ink));
  canvas.restore();
  canvas.drawRect(box, onto(mottle(ink, [0.9, 0.5], 1, 5 + column, 3), BlendMode.DstIn));
  canvas.restore();
}

export type ParticleArt = {
  kind: ParticleKind;
  seeds: ParticleSeed[];
  dots: Dots;
  cell: number;
  detail: number;
  columns: number;
  rows: number;
};

export function paintParticles(area: PlayArea, { particles: kind, color }: SceneMood): ParticleArt {
  const { room, detail, opacity, columns = 1, rows = 1, paint } = LOOKS[kind];
  const ink = parseColor(color) ?? WHITE;
  // Measured in radii, with `detail` turning them into pixels. Petals take 18.4 by 4.6 radii, in
  // cells of 59.8 pixels at 26 pixels per radius.
  const { image } = paintStill(
    [0, 0, 2 * room * columns, 2 * room * rows],
    (canvas) => {
      for (let row = 0; row < rows; row++) {
        for (let column = 0; column < columns; column++) {
          // Painters may scale the canvas, so each cell starts from a clean state, or the changes
          // would add up.
          canvas.save();
          canvas.translate(room * (2 * column + 1), room * (2 * row + 1));
          paint(canvas, ink, column, row);
          canvas.restore();
        }
      }
    },
    detail,
  );
  const paintOver = newPaint(kind === 'stars' ? BlendMode.Screen : undefined); // no star stands before the moon
  paintOver.setAlphaf(opacity);
  const cell = 2 * room * detail;
  // As many as sow makes, because drawParticles uses one index for seeds, sprites and places.
  const each = { length: COUNTS[kind] };
  const dots: Dots = {
    image,
    sprites: Array.from(each, () => Skia.XYWHRect(0, 0, cell, cell)),
    places: Array.from(each, () => Skia.RSXform(1, 0, 0, 0)),
    paint: paintOver,
  };
  return { kind, seeds: sow(kind, area), dots, cell, detail, columns, rows };
}

/** Which of its pictures shows a particle: the tilt of what tumbles, and otherwise one for its size. */
function pictureOf(flat: number | undefined, i: number, r: number, columns: number, rows: number) {
  'worklet';
  // Of three columns, an `r` of 0.5 gives the middle one. Since `r` also goes into the size, the
  // picture fits it.
  if (flat === undefined) return [Math.floor(r * columns), 0];
  const behind = flat < 0 ? 1 : 0;
  // Leaf 4 with a `flat` of -0.6 gets column 4 and row 8 % 6 + 1 = 3, the second ink from behind.
  // The ink depends on `i` alone, so a leaf keeps its colour as it turns.
  return [Math.round(Math.abs(flat) * (columns - 1)), ((2 * i) % rows) + behind];
}

export function drawParticles(
  canvas: SkCanvas,
  seconds: number,
  area: PlayArea,
  { kind, seeds, dots, cell, detail, columns, rows }: ParticleArt,
) {
  'worklet';
  for (let i = 0; i < seeds.length; i++) {
    const { x, y, size, turn = 0, flat } = poseOf(kind, seeds[i], seconds, area);
    const [column, row] = pictureOf(flat, i, seeds[i].r, columns, rows);
    dots.sprites[i].setXYWH(column * cell, row * cell, cell, cell);
    // None may shrink to nothing, or none of them would be drawn.
    const scale = Math.max(size, 0.05) / detail;
    const [cos, sin] = [scale * Math.cos(turn), scale * Math.sin(turn)];
    // The transform places the corner of the cell, so its turned and scaled half is subtracted to
    // bring the middle to (x, y). Unturned, a petal of size 5 shifts by 5.75. A size of 0 is moved
    // far off to the left instead.
    dots.places[i].set(cos, sin, (size > 0 ? x : -999) - (cell / 2) * (cos - sin), y - (cell / 2) * (cos + sin));
  }
  drawDots(canvas, dots);
}
