import { BlendMode, ClipOp, type SkCanvas, type SkImage, Skia, type SkPaint } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, around, fill, line, mottle, newPaint, onto, polygon, shape } from '@/kit/canvas/brush';
import { loadImage, paintImage } from '@/kit/canvas/paint';
import { newSoft, type Soft } from '@/kit/canvas/soft';
import { drawStamp, drawStill, paintStill, record, type Still, stillOf } from '@/kit/canvas/still';
import { BLACK, type Colour, mix, parseColor, WHITE } from '@/kit/numbers/colour';
import { clamp, fract, hash01, lerp, smoothstep } from '@/kit/numbers/random';
import { drawTints, newTints, putTint, type Tints } from '../../shared/atlas/tints';
import type { Looks } from '../../shared/stage/useToy';
import { BUCKET, isEnd, likesHot, STEPS, turned } from './board';
import { BRIMS, PIPE, PIPE_PICTURES, THIRSTY, VESSEL } from './looks';
import type { Places } from './places';
import { type Pipe, suits, surfaceOf, type World } from './sim';

export type PipesArt = {
  wall: Still;
  sun: Still;
  gutter: Still;
  front: Still;
  boat: Still;
  wheel: Still;
  /** Of the cold tap, where there is a hot one. */
  cool: Still;
  copper: Tints;
  green: Tints;
  shades: Tints;
  water: Tints;
  hot: Tints;
  /** What somebody likes: steam or a drop. And the mouth of an organ pipe. */
  signs: Tints;
  things: Tints;
  brims: Tints;
  drops: Tints;
  soft: Soft;
  pool: SkPaint;
  plain: SkPaint;
};

const TEAL: Colour = [74, 110, 126];
/** The picture of a pipe that opens to these sides. */
const PICTURE_OF = Array.from({ length: 16 }, (_, sides) => Math.max(0, PIPE_PICTURES.indexOf(sides as 1)));
const WHOLE = 1 + 2 * PIPE.room;
const MOST = 160;

/** A wall whose tiles are as large as the cells, with light from the upper left. */
function paintWall({ area: { width, height }, dark, colors }: Looks, { x, y, cell }: Places) {
  const teal = parseColor(colors[1] ?? '') ?? TEAL;
  const wall = dark ? mix(teal, BLACK, 0.6) : mix(mix(teal, [96, 176, 196], 0.42), WHITE, 0.14);
  return paintStill([0, 0, width, height], (canvas) => {
    canvas.drawPaint(
      across(
        [0, 0],
        [width, height],
        [
          [0, mix(wall, WHITE, dark ? 0.08 : 0.2)],
          [0.5, wall],
          [1, mix(wall, BLACK, dark ? 0.4 : 0.2)],
        ],
      ),
    );
    const [groove, edge] = [line(BLACK, 1.6, dark ? 0.34 : 0.17, 0.5), line(WHITE, 1, dark ? 0.07 : 0.2, 0.3)];
    for (let gx = x - Math.ceil(x / cell) * cell; gx < width; gx += cell) {
      canvas.drawLine(gx, 0, gx, height, groove);
      canvas.drawLine(gx + 1.5, 0, gx + 1.5, height, edge);
    }
    for (let gy = y - Math.ceil(y / cell) * cell; gy < height; gy += cell) {
      canvas.drawLine(0, gy, width, gy, groove);
      canvas.drawLine(0, gy + 1.5, width, gy + 1.5, edge);
    }
    // each tile was glazed on its own
    let n = 0;
    for (let gy = y - Math.ceil(y / cell) * cell; gy < height; gy += cell) {
      for (let gx = x - Math.ceil(x / cell) * cell; gx < width; gx += cell) {
        const share = ((++n * 7919) % 97) / 97;
        canvas.drawRect(
          Skia.XYWHRect(gx + 2, gy + 2, cell - 3, cell - 3),
          fill(share > 0.5 ? WHITE : BLACK, Math.abs(share - 0.5) * (dark ? 0.05 : 0.07)),
        );
      }
    }
  });
}

/** Light of a window that falls on the wall once all is quiet. */
function paintSun({ area: { width, height }, dark }: Looks) {
  return paintStill(
    [0, 0, width, height],
    (canvas) => {
      const ink = dark ? '#BFD8F4' : '#FFF3D2';
      const [w, h] = [0.24 * width, 0.2 * height];
      for (let n = 0; n < 4; n++) {
        const [x, y] = [0.2 * width + (n % 2) * (w + 12), 0.2 * height + Math.floor(n / 2) * (h + 12) + (n % 2) * 18];
        const pane = polygon([
          [x, y],
          [x + w, y + 18],
          [x + w + 0.1 * h, y + h + 18],
          [x + 0.1 * h, y + h],
        ]);
        canvas.drawPath(pane, fill(ink, dark ? 0.2 : 0.42, 5));
      }
    },
    0.5,
  );
}

const GLAZE = '#F1EDE2';

function paintGutter({ gutter: { x, y, width, height } }: Places) {
  const back = paintStill([x - 12, y - 12, width + 24, height + 30], (canvas) => {
    canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(x + 4, y + 10, width, height), 16, 16), fill('#0B1A22', 0.42, 8));
    for (const at of [x + 0.14 * width, x + 0.86 * width]) {
      const hook = Skia.XYWHRect(at - 7, y - 8, 14, height + 14);
      canvas.drawRRect(
        Skia.RRectXY(hook, 6, 6),
        across(
          [at - 7, 0],
          [at + 7, 0],
          [
            [0, '#F9C6A0'],
            [0.35, '#E9A273'],
            [1, '#9A5A38'],
          ],
        ),
      );
    }
    canvas.drawRRect(
      Skia.RRectXY(Skia.XYWHRect(x, y, width, height), 16, 16),
      across(
        [x, y],
        [x, y + height],
        [
          [0, '#FFFEFA'],
          [0.3, GLAZE],
          [1, '#C9C7BE'],
        ],
      ),
    );
    canvas.drawRRect(
      Skia.RRectXY(Skia.XYWHRect(x + 6, y + 5, width - 12, height - 12), 11, 11),
      across(
        [0, y],
        [0, y + height],
        [
          [0, '#6F878F'],
          [0.3, '#A5B6B8'],
          [1, '#D3D8D2'],
        ],
      ),
    );
  });
  const front = paintStill([x - 2, y - 2, width + 4, height + 4], (canvas) => {
    const outside = shape(
      `M${x} ${y + 0.56 * height} H${x + width} V${y + height - 15} Q${x + width} ${y + height} ${x + width - 16} ${y + height} H${x + 16} Q${x} ${y + height} ${x} ${y + height - 15}Z`,
    );
    canvas.drawPath(
      outside,
      across(
        [x, y + 0.5 * height],
        [x, y + height],
        [
          [0, '#FFFDF6'],
          [0.16, '#F4F0E6'],
          [0.7, '#DCD8CE'],
          [1, '#A9ABA8'],
        ],
      ),
    );
    canvas.drawLine(x + 4, y + 0.56 * height + 1.5, x + width - 4, y + 0.56 * height + 1.5, line(WHITE, 3, 0.9, 0.6));
    canvas.drawLine(x + 14, y + 0.78 * height, x + width - 14, y + 0.78 * height, line('#4A6E7E', 1.6, 0.5));
  });
  return { back, front };
}

/** It was folded from a page of the paper, and lay at the bottom all along. */
const paintBoat = () =>
  paintStill(
    [-1.1, -1, 2.2, 1.4],
    (canvas) => {
      const side = (points: [number, number][], ink: string) => canvas.drawPath(polygon(points), fill(ink));
      side(
        [
          [-0.34, -0.12],
          [0.02, -0.86],
          [0.02, -0.12],
        ],
        '#FFFDF4',
      );
      side(
        [
          [0.34, -0.12],
          [0.02, -0.86],
          [0.02, -0.12],
        ],
        '#DAD6C8',
      );
      side(
        [
          [-0.95, -0.34],
          [0, -0.1],
          [-0.52, 0.26],
        ],
        '#FFFDF4',
      );
      side(
        [
          [-0.52, 0.26],
          [0, -0.1],
          [0, 0.26],
        ],
        '#F1EDDF',
      );
      side(
        [
          [0, 0.26],
          [0, -0.1],
          [0.52, 0.26],
        ],
        '#E3DECF',
      );
      side(
        [
          [0.95, -0.34],
          [0, -0.1],
          [0.52, 0.26],
        ],
        '#CFCABA',
      );
      for (let n = 0; n < 4; n++) canvas.drawLine(-0.52 + 0.02 * n, 0.02 + 0.06 * n, -0.2, 0.02 + 0.06 * n, line('#6F7A80', 0.018, 0.5));
    },
    60,
  );

/** The same pictures as soft shadows, each kept from the next one. */
const shadowsOf = (image: SkImage, detail: number, blur: number) =>
  paintImage(Math.ceil(image.width() * detail), Math.ceil(image.height() * detail), (canvas) => {
    canvas.scale(detail, detail);
    const paint = newPaint();
    paint.setImageFilter(Skia.ImageFilter.MakeBlur(blur, blur, 3, null));
    paint.setColorFilter(Skia.ColorFilter.MakeBlend(Skia.Color('#06141C'), BlendMode.SrcIn));
    const [width, height] = [image.width(), image.height() / PIPE_PICTURES.length];
    for (let n = 0; n < PIPE_PICTURES.length; n++) {
      const row = Skia.XYWHRect(0, n * height, width, height);
      canvas.save();
      canvas.clipRect(row, ClipOp.Intersect, false);
      canvas.drawImageRect(image, row, row, paint);
      canvas.restore();
    }
  });

/** Verdigris, that grows in spots from the joints. */
const overgrown = (image: SkImage) =>
  paintImage(image.width(), image.height(), (canvas) => {
    canvas.drawImage(image, 0, 0);
    canvas.drawPaint(onto(fill('#6DB7A2', 0.34)));
    canvas.drawPaint(onto(mottle('#8FD3BD', [34, 34], 1.25, 5, 4)));
    canvas.drawPaint(onto(mottle('#2F6A60', [15, 15], 0.75, 9, 3)));
  });

/** The same panes, as warm as a bath. */
const warmed = (image: SkImage) =>
  paintImage(image.width(), image.height(), (canvas) => {
    canvas.drawImage(image, 0, 0);
    canvas.drawPaint(onto(fill('#F0806A', 0.62)));
  });

/** The same wheel, of blue enamel. */
const cooled = (image: SkImage) =>
  paintImage(image.width(), image.height(), (canvas) => {
    const paint = newPaint();
    const [red, green, blue] = [
      [0, 0.36, 0.5, 0, 0],
      [0.42, 0.5, 0, 0, 0],
      [0.98, 0, 0, 0, 0],
    ];
    paint.setColorFilter(Skia.ColorFilter.MakeMatrix([...red, ...green, ...blue, 0, 0, 0, 1, 0]));
    canvas.drawImage(image, 0, 0, paint);
  });

const [HOT, COLD, MOUTH] = [0, 1, 2];

function drawSign(canvas: SkCanvas, kind: number) {
  if (kind === MOUTH) {
    canvas.drawCircle(0.05, 0.08, 0.8, fill('#06141C', 0.4, 0.12));
    canvas.drawCircle(
      0,
      0,
      0.78,
      around([-0.3, -0.4], 1.5, [
        [0, '#FFE3C4'],
        [0.4, '#E9A273'],
        [1, '#8A4E30'],
      ]),
    );
    canvas.drawCircle(0, 0, 0.46, fill('#2A1A16'));
    canvas.drawCircle(0, 0, 0.5, line('#FFD9B4', 0.07, 0.7));
    return;
  }
  canvas.drawCircle(0.05, 0.08, 0.72, fill('#06141C', 0.4, 0.1));
  canvas.drawCircle(0, 0, 0.7, fill('#FFFBF0'));
  if (kind === COLD) {
    canvas.drawPath(
      shape('M0 -0.5 C0.1 -0.25 0.3 -0.06 0.3 0.14 A0.3 0.3 0 0 1 -0.3 0.14 C-0.3 -0.06 -0.1 -0.25 0 -0.5Z'),
      fill('#3E97C9'),
    );
    return;
  }
  for (const x of [-0.25, 0, 0.25])
    canvas.drawPath(shape(`M${x} 0.36 Q${x - 0.16} 0.12 ${x} -0.06 Q${x + 0.15} -0.22 ${x} -0.42`), line('#D8584A', 0.1));
}

const unitBox = [-WHOLE / 2, -WHOLE / 2, WHOLE, WHOLE] as const;

export async function paintPipes(place: Places, looks: Looks): Promise<PipesArt> {
  const [copper, water, thirsty, wheel] = await Promise.all(
    (['pipes-copper', 'pipes-water', 'pipes-thirsty', 'pipes-wheel'] as const).map((name) => loadImage(artPictures[name])),
  );
  const gutter = paintGutter(place);
  const [wide, high] = [thirsty.width() / 3, thirsty.height() / THIRSTY.length];
  // one picture below the other: the thing, its front, its guest
  const things = paintImage(Math.round(wide), Math.round(3 * thirsty.height()), (canvas) => {
    for (let n = 0; n < 3; n++) {
      canvas.save();
      canvas.clipRect(Skia.XYWHRect(0, n * thirsty.height(), wide, thirsty.height()), ClipOp.Intersect, false);
      canvas.drawImage(thirsty, -n * wide, n * thirsty.height());
      canvas.restore();
    }
  });
  thirsty.dispose();
  const box = [-VESSEL.width / 2, -VESSEL.foot, VESSEL.width, high / VESSEL.detail] as const;
  return {
    wall: paintWall(looks, place),
    sun: paintSun(looks),
    gutter: gutter.back,
    front: gutter.front,
    boat: paintBoat(),
    wheel: stillOf(wheel, [-0.4, -0.4, 0.8, 0.8]),
    cool: stillOf(cooled(wheel), [-0.4, -0.4, 0.8, 0.8]),
    copper: newTints(unitBox, PIPE_PICTURES.length, MOST, PIPE.detail, copper),
    green: newTints(unitBox, PIPE_PICTURES.length, 24, PIPE.detail, overgrown(copper)),
    shades: newTints(unitBox, PIPE_PICTURES.length, MOST, 40, shadowsOf(copper, 0.3, 6)),
    water: newTints(unitBox, PIPE_PICTURES.length, MOST, PIPE.detail, water),
    hot: newTints(unitBox, PIPE_PICTURES.length, MOST, PIPE.detail, warmed(water)),
    signs: newTints([-1, -1, 2, 2], 3, 40, 44, drawSign),
    things: newTints(box, 3 * THIRSTY.length, MOST, VESSEL.detail, things),
    brims: newTints([-1, -1, 2, 2], 1, 60, 60, (canvas) => {
      canvas.scale(1, Math.sin(VESSEL.steep));
      canvas.drawCircle(
        0,
        0,
        0.97,
        around([-0.2, 0.4], 1.5, [
          [0, '#8FE0FA'],
          [0.55, '#4DB6E2'],
          [1, '#1F6F99'],
        ]),
      );
      canvas.drawCircle(0, 0, 0.93, line('#D8F6FF', 0.07, 0.75));
    }),
    drops: newTints([-1, -2.2, 2, 3.4], 6, 200, 22, (canvas, kind) => {
      if (kind === 0) {
        canvas.drawPath(
          shape('M0 -2 C0.25 -1.1 0.8 -0.6 0.8 0.1 A0.8 0.8 0 0 1 -0.8 0.1 C-0.8 -0.6 -0.25 -1.1 0 -2Z'),
          around([-0.3, -0.3], 1.8, [
            [0, '#C9F1FF'],
            [0.4, '#62C3EE'],
            [1, '#2A7FB4'],
          ]),
        );
        canvas.drawCircle(-0.28, -0.1, 0.17, fill(WHITE, 0.95, 0.06));
      } else if (kind === 1) canvas.drawOval(Skia.XYWHRect(-0.92, -0.1, 1.84, 0.2), line('#EAFBFF', 0.09));
      else if (kind === 3) {
        canvas.drawCircle(0, 0, 0.8, fill(WHITE, 0.5));
        canvas.drawCircle(-0.2, -0.25, 0.34, fill(WHITE, 0.95, 0.05));
      } else if (kind === 5) canvas.drawCircle(0, 0, 0.5, fill('#06141C', 0.75, 0.22));
      else if (kind === 4) canvas.drawCircle(0, 0, 0.6, fill(WHITE, 1, 0.3));
      else canvas.drawPath(shape('M-0.7 0.1 L-0.2 -0.5 L0.5 -0.35 L0.75 0.2 L0.1 0.6Z'), fill('#7CC4AE'));
    }),
    soft: newSoft('#06141C', 40),
    pool: across(
      [0, place.gutter.y],
      [0, place.gutter.y + place.gutter.height],
      [
        [0.1, '#9FE3F7'],
        [0.45, '#4FB4DA'],
        [1, '#2A7FA8'],
      ],
    ),
    plain: newPaint(),
  };
}

export function freePipes(art: PipesArt) {
  'worklet';
  const { wall, sun, gutter, front, boat, wheel, cool, copper, green, shades, water, hot, signs, things, brims, drops, soft } = art;
  for (const { image } of [wall, sun, gutter, front, boat, wheel, cool, soft.spot]) image.dispose();
  for (const { dots } of [copper, green, shades, water, hot, signs, things, brims, drops]) dots.image.dispose();
}

/** Between two quarters it is seen as both: so the light stays where it is while a pipe turns. */
function putPipe(to: Tints, { sides, turn }: Pipe, x: number, y: number, cell: number, opacity: number) {
  'worklet';
  const below = Math.floor(turn.at + 0.0005);
  const part = turn.at - below;
  putTint(to, PICTURE_OF[turned(sides, below)], x, y, cell, opacity, 1, 1, 1, (part * Math.PI) / 2);
  if (part > 0.002)
    putTint(to, PICTURE_OF[turned(sides, below + 1)], x, y, cell, opacity * smoothstep(0, 1, part), 1, 1, 1, ((part - 1) * Math.PI) / 2);
}

/** Bubbles go with the water: from where it comes to one of the other sides. */
function drawBubbles(canvas: SkCanvas, { pipes, columns, place, seconds, still, hush, awake }: World, art: PipesArt) {
  'worklet';
  if (still || hush === 1 || awake === 0) return;
  for (let n = 0; n < pipes.length; n++) {
    const { sides, from, wet, turn } = pipes[n];
    if (wet < 0.9 || turn.at !== 0 || from < 0) continue;
    const time = 0.55 * seconds + hash01(n);
    const round = Math.floor(time);
    const t = time - round;
    const inX = ((from % columns) - (n % columns)) / 2;
    const inY = (Math.floor(from / columns) - Math.floor(n / columns)) / 2;
    let [outX, outY] = [0, 0];
    for (let k = 0, at = Math.floor(4 * hash01(n + 31 * round)); k < 4; k++, at++) {
      const { side, dx, dy } = STEPS[at % 4];
      if (!(sides & side) || (dx === 2 * inX && dy === 2 * inY)) continue;
      [outX, outY] = [dx / 2, dy / 2];
      break;
    }
    const [a, b] = [0.62 * (1 - t) * (1 - t), 0.62 * t * t];
    const x = place.x + ((n % columns) + 0.5 + a * inX + b * outX) * place.cell;
    const y = place.y + (Math.floor(n / columns) + 0.5 + a * inY + b * outY) * place.cell;
    putTint(art.drops, 3, x, y, place.cell * (0.02 + 0.016 * hash01(n + round)), 0.9 * (1 - hush) * Math.sin(Math.PI * t));
  }
  drawTints(canvas, art.drops);
}

const SIZE = 0.98;

function drawThirsty(canvas: SkCanvas, world: World, art: PipesArt) {
  'worklet';
  const { pipes, columns, place, seconds, still, hush } = world;
  const { cell } = place;
  const calm = still ? 0 : 1 - hush;
  const size = SIZE * cell;
  for (let n = 0; n < pipes.length; n++) {
    const { thirsty } = pipes[n];
    if (thirsty < 0) continue;
    const { high, wide } = BRIMS[thirsty];
    const x = place.x + ((n % columns) + 0.58) * cell;
    putTint(art.drops, 5, x, place.y + (Math.floor(n / columns) + 0.91 - 0.4 * high) * cell, size * (0.6 * wide + 0.6 * high + 0.16), 0.8);
  }
  drawTints(canvas, art.drops);
  for (let layer = 0; layer < 3; layer++) {
    const to = layer === 1 ? art.brims : art.things;
    for (let n = 0; n < pipes.length; n++) {
      const { thirsty, full, rise } = pipes[n];
      if (thirsty < 0) continue;
      const x = place.x + ((n % columns) + 0.5) * cell;
      const y = place.y + (Math.floor(n / columns) + 0.87) * cell;
      const { high, wide } = BRIMS[thirsty];
      if (layer === 0) putTint(to, thirsty, x, y, size, 1);
      else if (layer === 1) {
        const level = (high - 0.1 * (1 - full)) * 0.91;
        if (full > 0.05) putTint(to, 0, x, y - level * size, wide * size * 0.93, smoothstep(0.05, 0.3, full));
      } else {
        const bob = 0.012 * calm * Math.sin(2.1 * seconds + n) * full;
        // plants hang their heads, the others are not to be seen
        const plant = thirsty === 1 || thirsty === 4;
        const lid = thirsty === 0;
        const deep = plant || lid ? 0 : (1 - rise.at) * (thirsty === 3 ? 0.42 : 0.3);
        const lean = plant
          ? 1.05 * (1 - rise.at) * (n % 2 ? 1 : -1)
          : lid && full === 1
            ? 0.07 * calm * Math.sin(23 * seconds) * Math.max(0, Math.sin(1.3 * seconds + n))
            : 0;
        const tone = plant ? lerp(0.72, 1, clamp(rise.at, 0, 1)) : 1;
        const pivot = plant ? -0.26 * size : 0;
        const gx = x + Math.sin(lean) * pivot;
        const gy = y + pivot - Math.cos(lean) * pivot;
        const up = lid ? -0.02 * size * Math.max(0, rise.at - 0.6) : 0;
        if (plant || lid || rise.at > 0.12)
          putTint(
            to,
            2 * THIRSTY.length + thirsty,
            gx,
            gy + (deep - bob) * size + up,
            size * (plant ? lerp(0.86, 1, clamp(rise.at, 0, 1)) : 1),
            plant || lid ? 1 : smoothstep(0.12, 0.3, rise.at),
            tone,
            tone,
            0.9 * tone,
            lean,
          );
        putTint(to, THIRSTY.length + thirsty, x, y, size, 1);
        if (!lid || !calm) continue;
        // it boils, and blows off steam
        for (let puff = 0; puff < 3; puff++) {
          const age = fract(0.45 * seconds + puff / 3 + 0.37 * n);
          const puffed = size * (0.05 + 0.12 * age);
          putTint(
            art.drops,
            4,
            x + size * (0.43 + 0.13 * age),
            y - size * (0.36 + 0.42 * age),
            puffed,
            0.75 * calm * smoothstep(0.8, 1, full) * Math.sin(Math.PI * age),
          );
        }
      }
    }
    drawTints(canvas, to);
  }
  drawTints(canvas, art.drops);
}

function drawGutter(canvas: SkCanvas, world: World, art: PipesArt) {
  'worklet';
  const { gutter } = world.place;
  const surface = surfaceOf(world);
  drawStill(canvas, art.gutter, art.plain);
  const top = Math.min(surface, gutter.y + 0.62 * gutter.height);
  const calm = 1 - world.hush;
  const size = 0.46 * gutter.height;
  const drift = world.still ? 0 : 0.4 * calm * Math.sin(0.7 * world.seconds);
  if (world.spilt > 0.005) {
    canvas.drawRect({ x: gutter.x + 7, y: top, width: gutter.width - 14, height: gutter.y + 0.6 * gutter.height - top }, art.pool);
    canvas.save();
    canvas.clipRect({ x: gutter.x + 7, y: gutter.y, width: gutter.width - 14, height: gutter.height }, ClipOp.Intersect, true);
    for (const { x, age } of world.rings) putTint(art.drops, 1, x, surface + 1, 3 + 26 * age, 0.8 * (1 - age / 1.2));
    drawTints(canvas, art.drops);
    canvas.restore();
  }
  // in a dry gutter it lies on its side
  const lies = 1 - clamp(world.afloat.at, 0, 1.2);
  if (world.kind !== 'boat') {
    const down = lerp(surface, gutter.y + 0.6 * gutter.height, Math.max(0, lies));
    drawStamp(canvas, art.boat, gutter.x + gutter.width * 0.76 + 4 * drift, down + 0.1 * size, size, art.plain, 4 * drift + 58 * lies);
  }
  drawStill(canvas, art.front, art.plain);
}

/** The paper boat drifts past pane after pane, and comes out beside the duck. */
function drawBoat(canvas: SkCanvas, { boat, kind, columns, place: { x, y, cell }, seconds, still }: World, art: PipesArt) {
  'worklet';
  if (!boat || (kind === 'many' && boat.home)) return;
  const { at, from, share, home } = boat;
  const bx = x + (lerp(from % columns, at % columns, share) + 0.5 + (home ? 0.2 : 0)) * cell;
  const by = y + (lerp(Math.floor(from / columns), Math.floor(at / columns), share) + 0.5 + (home ? 0.12 : 0)) * cell;
  const rocks = still ? 0 : 7 * Math.sin(2.4 * seconds);
  if (!home) drawStamp(canvas, art.soft.spot, bx, by, 0.3 * cell, art.plain);
  if (kind === 'many') {
    // he looks out at every pane
    putTint(art.things, 2 * THIRSTY.length + BUCKET, bx, by + 0.37 * cell, 0.8 * cell, 1, 1, 1, 1, rocks / 90);
    return drawTints(canvas, art.things);
  }
  drawStamp(canvas, art.boat, bx, by + 0.06 * cell, (home ? 0.28 : 0.3) * cell, art.plain, rocks);
}

/** What each one likes, and in the end the mouths of the organ. */
function drawSigns(canvas: SkCanvas, world: World, art: PipesArt) {
  'worklet';
  const { kind, pipes, columns, taps, place, hush, played, seconds, still } = world;
  const { cell } = place;
  if (kind !== 'steam' && kind !== 'air') return;
  for (let n = 0; n < pipes.length; n++) {
    const pipe = pipes[n];
    const x = place.x + ((n % columns) + 0.5) * cell;
    const y = place.y + (Math.floor(n / columns) + 0.5) * cell;
    if (kind === 'air') {
      if (!isEnd(pipe.sides) || taps.includes(n)) continue;
      const sounds = played.pipe === n ? Math.exp(-3 * played.age) : 0;
      putTint(art.signs, MOUTH, x, y, cell * (0.24 + 0.05 * sounds), smoothstep(0, 0.5, hush));
      if (sounds > 0.02) putTint(art.drops, 4, x, y - cell * (0.1 + 0.5 * played.age), cell * (0.16 + 0.3 * played.age), 0.8 * sounds);
    } else if (pipe.thirsty >= 0) {
      const wrong = pipe.wet > 0.9 && !suits(world, pipe);
      const nods = wrong && !still ? 0.12 * Math.abs(Math.sin(5 * seconds)) : 0;
      putTint(art.signs, likesHot(pipe.thirsty) ? HOT : COLD, x + 0.34 * cell, y - 0.34 * cell, cell * (0.17 + nods), 1 - pipe.full);
    } else if (pipe.warm > 0.4 && pipe.wet > 0.9 && !still && hush < 1) {
      const age = fract(0.3 * seconds + hash01(n));
      putTint(
        art.drops,
        4,
        x + 0.1 * cell,
        y - cell * (0.1 + 0.4 * age),
        cell * (0.08 + 0.12 * age),
        0.34 * (1 - hush) * pipe.warm * Math.sin(Math.PI * age),
      );
    }
  }
  drawTints(canvas, art.signs);
  drawTints(canvas, art.drops);
}

function liesStill({ turn, wet, warm }: Pipe) {
  'worklet';
  return turn.at === 0 && (wet === 0 || wet === 1) && (wet === 0 || warm === 0 || warm === 1 || warm === 0.5);
}

/** Those that lie still, or those that turn and fill. */
function layPipesOn(canvas: SkCanvas, { pipes, columns, kind, place: { x: left, y: top, cell } }: World, art: PipesArt, still: boolean) {
  'worklet';
  for (let n = 0; n < pipes.length; n++) {
    const pipe = pipes[n];
    if (liesStill(pipe) !== still) continue;
    const x = left + ((n % columns) + 0.5) * cell;
    const y = top + (Math.floor(n / columns) + 0.5) * cell;
    putPipe(art.shades, pipe, x + 0.07 * cell, y + 0.1 * cell, cell, 0.5);
    putPipe(art.copper, pipe, x, y, cell, 1);
    if (pipe.stuck) putPipe(art.green, pipe, x, y, cell, 0.3 + 0.7 * smoothstep(0, 0.7, pipe.stuck));
    if (pipe.wet > 0) putPipe(art.water, pipe, x, y, cell, (kind === 'air' ? 0.3 : 1) * smoothstep(0, 1, pipe.wet));
    if (pipe.wet * pipe.warm > 0.01) putPipe(art.hot, pipe, x, y, cell, smoothstep(0, 1, pipe.wet * pipe.warm));
  }
  drawTints(canvas, art.shades);
  drawTints(canvas, art.copper);
  drawTints(canvas, art.green);
  drawTints(canvas, art.water);
  drawTints(canvas, art.hot);
}

function drawCopper(canvas: SkCanvas, world: World, art: PipesArt) {
  'worklet';
  let state = 7;
  for (const pipe of world.pipes) {
    const look = liesStill(pipe) ? pipe.sides + 16 * pipe.wet + 32 * Math.round(100 * pipe.stuck) + 4096 * Math.round(2 * pipe.warm) : -1;
    state = Math.imul(state ^ look, 16777619);
  }
  if (world.drawn?.state !== state) {
    world.drawn?.picture.dispose();
    world.drawn = { state, picture: record((on) => layPipesOn(on, world, art, true)) };
  }
  canvas.drawPicture(world.drawn.picture);
  layPipesOn(canvas, world, art, false);
}

export function drawPipes(canvas: SkCanvas, world: World, _area: unknown, art: PipesArt) {
  'worklet';
  const { columns, place, taps, drops } = world;
  const { cell } = place;
  art.plain.setAlphaf(1);
  drawStill(canvas, art.wall, art.plain);
  if (world.hush > 0) {
    art.plain.setAlphaf(smoothstep(0, 1, world.hush));
    drawStill(canvas, art.sun, art.plain);
    art.plain.setAlphaf(1);
  }
  drawCopper(canvas, world, art);
  drawBubbles(canvas, world, art);
  for (const tap of taps) {
    const [wx, wy] = [place.x + ((tap % columns) + 0.5) * cell, place.y + (Math.floor(tap / columns) + 0.5) * cell];
    drawStamp(canvas, art.soft.spot, wx + 0.1 * cell, wy + 0.14 * cell, 0.42 * cell, art.plain);
    drawStamp(
      canvas,
      taps.length > 1 && tap === taps[0] ? art.cool : art.wheel,
      wx,
      wy,
      0.92 * cell,
      art.plain,
      (180 / Math.PI) * world.wheel.at,
    );
  }
  drawThirsty(canvas, world, art);
  drawBoat(canvas, world, art);
  drawSigns(canvas, world, art);
  drawGutter(canvas, world, art);
  for (const { x, y, vx, vy, hangs, size, flake } of drops) {
    if (hangs < 0) {
      putTint(art.drops, 4, x, y, cell * (0.06 + 0.24 * (0.5 + hangs)), -0.7 * hangs);
      continue;
    }
    const grown = hangs > 0 ? 1 - hangs / 0.4 : 1;
    putTint(
      art.drops,
      flake ? 2 : 0,
      x,
      y,
      0.062 * cell * size * (0.3 + 0.7 * grown),
      1,
      1,
      1,
      1,
      flake ? 0.02 * y : hangs > 0 ? 0 : -Math.atan2(vx, Math.max(40, Math.abs(vy)) * Math.sign(vy || 1)),
    );
  }
  drawTints(canvas, art.drops);
}
