import {
  BlendMode,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkImage,
  Skia,
  type SkPaint,
  type SkRect,
  type SkShader,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, around, fill, line, newPaint, onto, oval, unsmoothed } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { loadImage } from '@/kit/canvas/paint';
import { drawSoft, newSoft, type Soft } from '@/kit/canvas/soft';
import { drawSprites, newSprites, putSprite, type Sprites, square } from '@/kit/canvas/sprites';
import { drawStamp, drawStill, paintStill, SHARP, type Still, stillOf } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { clamp, lerp, smoothstep } from '@/kit/numbers/random';
import { drawHall, drawRings } from '../../shared/rooms/walls';
import type { Looks } from '../../shared/stage/useToy';
import { BOX, COLUMNS, CRANK, DANCER, LANES, laneX, PAPER, STAGE, STEEP, seen, toothLength, VIEW } from './looks';
import { holesShader, STRIP } from './paper';
import { type Dot, heightOf, type MusicBox, type Place, SKY, signX, starOf } from './sim';
import { taskOf } from './strips';

const COLOURS = {
  light: { near: '#C98A94', far: '#8C5562', ring: '#E6B4BC', shade: '#43161F', pane: '#FFF0E0', shine: 0.27 },
  dark: { near: '#6B3E4E', far: '#24111B', ring: '#A8687A', shade: '#0B0307', pane: '#D490B0', shine: 0.09 },
} as const;

const LIGHT = ['music-box-light', 'music-box-dancer'] as const;
const DARK = ['music-box-dark', 'music-box-dancer'] as const;

export type MusicArt = {
  room: Still;
  box: Still;
  dancer: SkImage;
  poses: SkRect[];
  tooth: Still;
  arm: Still;
  knob: Still;
  rod: Still;
  plain: SkPaint;
  paper: SkPaint;
  holes?: SkShader;
  cut: number;
  /** The paper's shade on the wall. */
  cast: Still;
  dots: Sprites;
  dusk: SkPaint;
  thread: SkPaint;
  day: number;
  shade: Soft;
  spark: Soft;
  lamp: Soft;
  stars: Sprites;
};

function paintRoom(canvas: SkCanvas, { x, y, scale }: Place, area: PlayArea, dark: boolean) {
  const tones = COLOURS[dark ? 'dark' : 'light'];
  const { shade } = tones;
  drawHall(canvas, area, tones);
  canvas.translate(x, y);
  canvas.scale(scale, scale);
  drawRings(canvas, tones, { y: seen(-BOX.high, -30), first: 190, step: 32, flat: 0.46 });
  // the box stands on the table
  canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(-176, 60, 420, 168), 40, 40), fill(shade, 0.5, 20));
  canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(-192, 186, 396, 32), 14, 14), fill(shade, 0.75, 7));
}

function paintTooth(canvas: SkCanvas) {
  const steel = across(
    [0, 0],
    [20, 0],
    [
      [0, '#8D8F9E'],
      [0.16, '#F4F4FA'],
      [0.4, '#C9CAD6'],
      [0.82, '#9C9DAD'],
      [1, '#5C5C6C'],
    ],
  );
  canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(0, 0, 20, 60), 3, 3), steel);
  canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(0.6, 0.6, 18.8, 5), 2.4, 2.4), fill('#FFFFFF', 0.6, 0.8));
  canvas.drawRect(
    Skia.XYWHRect(0, 44, 20, 16),
    across(
      [0, 44],
      [0, 60],
      [
        [0, '#2A1A2A', 0],
        [1, '#2A1A2A', 0.5],
      ],
    ),
  );
}

function paintArm(canvas: SkCanvas) {
  const brass = across(
    [0, -9],
    [0, 9],
    [
      [0, '#8A5A1E'],
      [0.2, '#FFE49A'],
      [0.42, '#E2AC48'],
      [0.8, '#A26F26'],
      [1, '#6A4312'],
    ],
  );
  canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(-14, -8, CRANK.reach + 26, 16), 8, 8), brass);
  for (const [x, r] of [
    [0, 12],
    [CRANK.reach, 9],
  ]) {
    canvas.drawCircle(x, 0, r + 0.8, fill('#5C3A10', 0.6, 0.8));
    canvas.drawCircle(
      x,
      0,
      r,
      around([x - 3, -4], 1.6 * r, [
        [0, '#FFF0BC'],
        [0.4, '#E0AA48'],
        [1, '#7E5218'],
      ]),
    );
  }
}

/** It points at the hand: a turned grip, seen from its end. */
function paintKnob(canvas: SkCanvas) {
  const body = across(
    [-13, 0],
    [13, 0],
    [
      [0, '#3F8F7C'],
      [0.2, '#A8F0DE'],
      [0.42, '#74CDB8'],
      [0.8, '#3E8F7D'],
      [1, '#22574B'],
    ],
  );
  canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(-12, -12, 24, 42), 12, 12), body);
  const end = around([-4, 13], 20, [
    [0, '#D6FFF4'],
    [0.3, '#98E8D5'],
    [0.75, '#66C3AE'],
    [1, '#3F9380'],
  ]);
  canvas.drawOval(oval(0, 18, 11.4, 10.6), end);
  canvas.drawOval(oval(-3.6, 13.4, 4, 2.4), fill('#FFFFFF', 0.85, 0.9));
  canvas.drawOval(oval(4, 25, 5, 2), fill('#F4A8C8', 0.4, 1.5));
}

function paintRod(canvas: SkCanvas) {
  const brass = (x0: number, x1: number, r: number) =>
    canvas.drawRRect(
      Skia.RRectXY(Skia.XYWHRect(x0, -r, x1 - x0, 2 * r), 3, 3),
      across(
        [0, -r],
        [0, r],
        [
          [0, '#8A5A1E'],
          [0.25, '#FFE8A4'],
          [0.5, '#DDA744'],
          [1, '#6E4614'],
        ],
      ),
    );
  brass(-202, 202, 7);
  brass(-206, -197, 12);
  brass(197, 206, 12);
}

export async function paintMusicBox(place: Place, { dark, area }: Looks): Promise<MusicArt> {
  const [box, dancer] = await Promise.all((dark ? DARK : LIGHT).map((name) => loadImage(artPictures[name])));
  const { shade } = COLOURS[dark ? 'dark' : 'light'];
  const cell = { width: DANCER.width * DANCER.detail, height: DANCER.height * DANCER.detail };
  const night = dark ? onto(fill('#A88498'), BlendMode.Modulate) : undefined;
  const dim = (draw: (canvas: SkCanvas) => void) => (canvas: SkCanvas) => {
    canvas.saveLayer();
    draw(canvas);
    if (night) canvas.drawPaint(night);
    canvas.restore();
  };
  return {
    room: paintStill([0, 0, area.width, area.height], (canvas) => paintRoom(canvas, place, area, dark), 0.5),
    box: stillOf(box, [VIEW.x, VIEW.y, VIEW.width, VIEW.height]),
    dancer,
    poses: Array.from({ length: DANCER.turns }, (_, n) =>
      Skia.XYWHRect((n % DANCER.columns) * cell.width, Math.floor(n / DANCER.columns) * cell.height, cell.width, cell.height),
    ),
    tooth: paintStill([0, 0, 20, 60], dim(paintTooth), 3),
    arm: paintStill([-18, -16, CRANK.reach + 34, 32], dim(paintArm), 3),
    knob: paintStill([-20, -18, 40, 50], dim(paintKnob), 3),
    rod: paintStill([-208, -14, 416, 28], dim(paintRod), 3),
    plain: unsmoothed(),
    paper: newPaint(),
    cut: -1,
    cast: paintStill([-230, 0, 460, 40], (canvas) => canvas.drawRect(Skia.XYWHRect(-180, -60, 392, 160), fill(shade, 0.55, 12)), 1),
    // its two sides, and its shade
    dots: newSprites(3, square(72), 420, (canvas, kind) => {
      if (kind === 2) canvas.drawOval(oval(0, 0, 26, 19), fill(shade, 0.7, 4));
      else {
        canvas.drawOval(oval(0, 2, 26, 19), fill(kind ? '#8FB5AA' : '#C99AA4'));
        canvas.drawOval(
          oval(0, 0, 26, 19),
          around(
            [-10, -10],
            44,
            kind
              ? [
                  [0, '#D8F4EA'],
                  [1, '#A9D2C6'],
                ]
              : [
                  [0, '#FFF8F4'],
                  [1, '#F6D2D6'],
                ],
          ),
        );
      }
    }),
    dusk: fill('#140818'),
    thread: line('#FFE0B0', 1.3),
    day: dark ? 0 : 1,
    shade: newSoft(shade, 40),
    spark: newSoft('#FFE0A0', 40, BlendMode.Plus),
    lamp: newSoft('#FF9A70', 40, BlendMode.Plus),
    // the tune, and what was played along with it
    stars: newSprites(
      2,
      square(92),
      420,
      (canvas, kind) => drawLight(canvas, 0, 0, 44, 1, softLight(kind ? '#7FE8D0' : '#FFF0D0')),
      BlendMode.Plus,
    ),
  };
}

export function freeMusicBox({ room, tooth, arm, knob, rod, cast, dots, shade, spark, lamp, stars }: MusicArt) {
  'worklet';
  for (const { image } of [room, tooth, arm, knob, rod, cast, dots.dots, shade.spot, spark.spot, lamp.spot, stars.dots]) image.dispose();
}

/** Of what sounds together, the highest leads the tune. */
function leads({ holes, voice }: MusicBox, hole: number) {
  'worklet';
  const second = voice.includes(hole);
  for (let at = hole + 1; at % LANES; at++) if (holes[at] && voice.includes(at) === second) return false;
  return true;
}

function dotAt(dot: Dot, box: MusicBox) {
  'worklet';
  const [x, y] = [dot.x, dot.y - dot.up];
  if (dot.back > 0) {
    const t = smoothstep(0, 1, dot.back);
    const lane = dot.hole % LANES;
    return {
      x: lerp(x, laneX(lane), t),
      y: lerp(y, heightOf(box, Math.floor(dot.hole / LANES)), t) - 60 * t * (1 - t),
      size: lerp(0.24, 0.33, t),
    };
  }
  if (dot.star === 0) return { x, y, size: 0.24 + 0.0012 * Math.min(60, dot.floor - 224) };
  const t = smoothstep(0, 1, dot.star);
  const to = starOf(dot.hole, box);
  return { x: lerp(x, to.x, t) + 40 * Math.sin(3 * t + dot.turn) * t * (1 - t), y: lerp(y, to.y, t), size: lerp(0.26, 0.12, t) };
}

function drawStrip(canvas: SkCanvas, box: MusicBox, { rod, scale }: Place, art: MusicArt) {
  'worklet';
  if (art.cut !== box.cut) {
    art.holes?.dispose();
    art.holes = holesShader(box.holes, box.marks);
    art.cut = box.cut;
  }
  const low = clamp(-heightOf(box, -PAPER.ahead), 4, rod + 15);
  const high = clamp(-heightOf(box, COLUMNS - 1 + PAPER.behind), 0, rod + 15);
  if (!art.holes || high <= low) return;
  const turn = box.way === 'over' ? Math.cos(Math.PI * smoothstep(0.2, 0.8, box.flip)) : 1;
  canvas.save();
  canvas.scale(Math.max(0.02, Math.abs(turn)), 1);
  // below the slot it goes on as the shade of the box
  const rest = low < 6 ? 196 : 0;
  art.plain.setAlphaf(1 - box.night);
  canvas.drawImageRectOptions(
    art.cast.image,
    art.cast.whole,
    { x: -230, y: -high + 8, width: 460, height: high - low + rest },
    FilterMode.Linear,
    MipmapMode.None,
    art.plain,
  );
  const back = box.way === 'over' && box.flip > 0.35 && box.flip < 0.5 ? 1 : 0;
  const deep = Math.min(1, box.press);
  const uniforms = [
    box.at,
    rod,
    SHARP * scale,
    box.lane,
    box.column,
    deep,
    box.pressed ? 1 : 0.6 * deep,
    box.jerk * Math.exp(-1.6 * box.jerkAge),
    40 + 420 * box.jerkAge,
    art.day * (1 - 0.5 * box.night),
    back,
  ];
  const shader = STRIP.makeShaderWithChildren(uniforms, [art.holes]);
  art.paper.setShader(shader);
  canvas.drawRect({ x: -PAPER.half - 1, y: -high, width: 2 * PAPER.half + 2, height: high - low }, art.paper);
  shader.dispose();
  canvas.restore();
}

function drawComb(canvas: SkCanvas, { teeth, invites, still, way, round, marks, at }: MusicBox, { tooth, plain, spark }: MusicArt) {
  'worklet';
  for (let lane = 0; lane < LANES; lane++) {
    const { lift, ring, age } = teeth[lane];
    const swing = lift > 0 ? lift : ring * Math.cos(62 * age) * Math.exp(-3 * age);
    const tip = seen(8, -8) - 6 * swing;
    const root = seen(8, -7 - toothLength(lane));
    canvas.drawImageRectOptions(
      tooth.image,
      tooth.whole,
      { x: laneX(lane) - 10.5, y: tip, width: 21, height: root - tip },
      FilterMode.Linear,
      MipmapMode.Linear,
      plain,
    );
  }
  for (let lane = 0; lane < LANES; lane++) {
    const { ring } = teeth[lane];
    if (ring < 0.03) continue;
    drawSoft(canvas, laneX(lane), 10, 34, 0.85 * ring, spark);
    drawSoft(canvas, laneX(lane), 2, 12, 1.2 * ring, spark);
  }
  if (way) return;
  // The tooth of a ring gleams before it comes down.
  if (taskOf(round) === 'about')
    for (const mark of marks) {
      const near = clamp(1 - Math.abs(Math.floor(mark / LANES) - at) / 4.5, 0, 1);
      if (near === 0) continue;
      drawSoft(canvas, laneX(mark % LANES), 16, 20 + 14 * near, near, spark);
      drawSoft(canvas, laneX(mark % LANES), 16, 10, near, spark);
    }
  if (invites === 0) return;
  const along = 22 * ((invites / 1.75) % 1) - 4;
  for (let lane = 0; lane < LANES; lane++) {
    const near = still ? 0.4 : Math.max(0, 1 - Math.abs(LANES - 1 - lane - along) / 2.5);
    drawSoft(canvas, laneX(lane), 14, 26, 0.8 * near * Math.min(1, invites), spark);
  }
}

function drawCrank(canvas: SkCanvas, { angle }: MusicBox, { arm, knob, plain, shade }: MusicArt) {
  'worklet';
  const [x, y] = [CRANK.x, seen(CRANK.y, BOX.front - 14)];
  const [tx, ty] = [x + CRANK.reach * Math.cos(angle), y + CRANK.reach * STEEP * Math.sin(angle)];
  drawSoft(canvas, tx + 16, ty + 16, 40, 0.6, shade);
  drawSoft(canvas, (x + tx) / 2 + 9, (y + ty) / 2 + 10, 34, 0.5, shade);
  canvas.save();
  canvas.translate(x, y);
  canvas.scale(1, STEEP);
  canvas.rotate((180 * angle) / Math.PI, 0, 0);
  // its bright edge is always the upper one
  if (Math.cos(angle) < 0) canvas.scale(1, -1);
  drawStill(canvas, arm, plain);
  canvas.restore();
  drawStamp(canvas, knob, tx, ty, 1, plain);
}

function drawDancer(canvas: SkCanvas, { dancer, night, speed, dizzy, still, time }: MusicBox, art: MusicArt) {
  'worklet';
  const foot = seen(STAGE.low, -58);
  const count = art.poses.length;
  const pose = ((Math.round((dancer / (2 * Math.PI)) * count) % count) + count) % count;
  drawSoft(canvas, STAGE.x, foot - 50, 92, 0.16 + 0.3 * night + 0.1 * Math.min(1, Math.abs(speed) / 4), art.lamp);
  canvas.save();
  canvas.translate(STAGE.x + 3, foot + 1);
  canvas.scale(1, 0.4);
  drawSoft(canvas, 0, 0, 34, 0.8, art.shade);
  canvas.restore();
  const { x, y, width, height } = DANCER;
  const size = 1.32;
  canvas.save();
  canvas.rotate(still ? 0 : 13 * dizzy * Math.sin(5.5 * time) * (1 - smoothstep(4, 9, Math.abs(speed))), STAGE.x, foot);
  canvas.drawImageRectOptions(
    art.dancer,
    art.poses[pose],
    { x: STAGE.x + size * x, y: foot + size * y, width: size * width, height: size * height },
    FilterMode.Linear,
    MipmapMode.Linear,
    art.plain,
  );
  canvas.restore();
}

/** Earlier strips, small and far away. */
function drawSky(canvas: SkCanvas, box: MusicBox, art: MusicArt) {
  'worklet';
  const { sky, night, place } = box;
  for (let n = 0; n < sky.length; n++) {
    const x = signX(box, n);
    const here = clamp((SKY.step * SKY.seen - 2 * Math.abs(x)) / SKY.step + 0.6, 0, 1);
    if (here === 0) continue;
    for (const hole of sky[n].holes) {
      const [lane, column] = [hole % LANES, Math.floor(hole / LANES)];
      putSprite(
        art.stars,
        0,
        x + 62 * (column / (COLUMNS - 1) - 0.5),
        26 - place.rod + SKY.high * (1 - lane / (LANES - 1)),
        0.1,
        here * night,
      );
    }
    drawSprites(canvas, art.stars);
  }
}

function drawThread(canvas: SkCanvas, box: MusicBox, stars: Dot[], thread: SkPaint) {
  'worklet';
  for (let n = 1; n < stars.length; n++) {
    const [a, b] = [starOf(stars[n - 1].hole, box), starOf(stars[n].hole, box)];
    thread.setAlphaf(0.36 * clamp(10 * (stars[n].star - 0.9), 0, 1));
    canvas.drawLine(a.x, a.y, b.x, b.y, thread);
  }
}

export function drawMusicBox(canvas: SkCanvas, box: MusicBox, _area: unknown, art: MusicArt) {
  'worklet';
  const { place } = box;
  const { plain, dots, dusk, thread } = art;
  const { night, time } = box;
  plain.setAlphaf(1);
  drawStill(canvas, art.room, plain);
  canvas.save();
  canvas.translate(place.x, place.y);
  canvas.scale(place.scale, place.scale);
  if (night > 0) {
    dusk.setAlphaf(0.8 * smoothstep(0, 1, night));
    canvas.drawRect({ x: -300, y: -900, width: 600, height: 1300 }, dusk);
  }
  drawStamp(canvas, art.rod, 0, -place.rod, 1, plain);
  drawStrip(canvas, box, place, art);
  plain.setAlphaf(1);
  drawStill(canvas, art.box, plain);
  drawComb(canvas, box, art);
  if (night > 0) {
    dusk.setAlphaf((0.36 + 0.26 * art.day) * smoothstep(0, 1, night));
    canvas.drawRect({ x: -198, y: -22, width: 396, height: 226 }, dusk);
  }
  drawDancer(canvas, box, art);
  drawCrank(canvas, box, art);

  // a thread from star to star
  const stars = box.dots.filter(({ hole, star }) => star > 0.9 && leads(box, hole)).sort((a, b) => a.hole - b.hole);
  const first = stars.filter(({ hole }) => !box.voice.includes(hole));
  const second = stars.filter(({ hole }) => box.voice.includes(hole));
  drawThread(canvas, box, first, thread);
  drawThread(canvas, box, second, thread);
  for (const dot of box.dots)
    if (dot.star === 0 && dot.back === 0 && dot.y > 150)
      putSprite(dots, 2, dot.x + 2 + 0.3 * dot.up, dot.floor + 3, 0.26, 0.8 / (1 + 0.05 * (dot.floor - dot.y + dot.up)));
  for (const dot of box.dots) {
    const { x, y, size } = dotAt(dot, box);
    putSprite(dots, Math.cos(dot.turn) > -0.2 ? 0 : 1, x, y, size, 1);
  }
  drawSprites(canvas, dots);
  for (const dot of box.dots) {
    if (dot.star <= 0) continue;
    const { x, y } = dotAt(dot, box);
    const twinkle = 0.8 + 0.2 * Math.sin(2.2 * time + dot.hole);
    putSprite(art.stars, box.voice.includes(dot.hole) ? 1 : 0, x, y, (15 + 11 * dot.star) / 44, 0.6 * night * dot.star * twinkle);
    putSprite(art.stars, 0, x, y, 5.5 / 44, 1.3 * night * dot.star);
  }
  drawSprites(canvas, art.stars);
  if (night > 0) drawSky(canvas, box, art);
  canvas.restore();
}
