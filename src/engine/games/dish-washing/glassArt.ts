import type { SkCanvas, SkPaint, SkShader } from '@shopify/react-native-skia';
import { across, fill, inside, line, newPaint, oval, shape } from '@/kit/canvas/brush';
import { showCells } from '@/kit/canvas/cells';
import { drawLight, softLight } from '@/kit/canvas/light';
import { drawStill, paintStill, type Still } from '@/kit/canvas/still';
import { smoothstep } from '@/kit/numbers/random';
import { GLASS, PLATE } from './looks';
import { VEIL_SHADER } from './shader';
import { COLS, FOAM, GREASE, type World } from './sim';
import { GLASS_COAT } from './ware';

export type GlassArt = {
  body: Still;
  lip: Still;
  /** Its outline, for where it is small: a thin wall would be lost there. */
  drawn: Still;
  /** What lies on it while it waits. */
  dull: Still;
  veil: SkPaint;
  song: SkPaint;
  light: SkPaint;
  shade: SkPaint;
};

const { top, foot, wide, narrow, round } = GLASS;
const outline = () =>
  shape(
    `M${-wide} ${top} A${wide} ${wide * round} 0 0 1 ${wide} ${top} L${narrow} ${foot} A${narrow} ${narrow * round} 0 0 1 ${-narrow} ${foot} Z`,
  );

/** Clear, a little green where one looks along its wall, with a thick foot that gathers the light. */
function paintBody() {
  return paintStill([-wide - 8, top - 34, 2 * wide + 16, foot - top + 66], (canvas) => {
    const way = outline();
    inside(canvas, way, () => {
      const wall = across(
        [-wide, 0],
        [wide, 0],
        [
          [0, '#1F6A78', 0.78],
          [0.05, '#FFFFFF', 0.5],
          [0.1, '#3E8E98', 0.4],
          [0.2, '#BFE6E2', 0.12],
          [0.5, '#FFFFFF', 0.05],
          [0.8, '#8CC6C8', 0.14],
          [0.9, '#2F7C8A', 0.34],
          [0.95, '#FFFFFF', 0.34],
          [1, '#16525F', 0.66],
        ],
      );
      canvas.drawPaint(wall);
      // the thick foot: a lens that turns the room upside down
      const [y, rx, ry] = [foot - 15, narrow - 4, (narrow - 4) * round];
      const lens = across(
        [-narrow, foot],
        [narrow, foot + 10],
        [
          [0, '#17505C', 0.6],
          [0.16, '#DDF5F1', 0.85],
          [0.3, '#5FA6AC', 0.45],
          [0.52, '#E9FBF8', 0.5],
          [0.72, '#3C8792', 0.45],
          [0.86, '#FFFFFF', 0.85],
          [1, '#124450', 0.7],
        ],
      );
      canvas.drawPath(
        shape(
          `M${-rx} ${y} A${rx} ${ry} 0 0 0 ${rx} ${y} L${narrow + 2} ${foot} L${narrow + 2} ${foot + 30} L${-narrow - 2} ${foot + 30} L${-narrow - 2} ${foot}Z`,
        ),
        lens,
      );
      canvas.drawOval(oval(0, y, rx, ry), fill('#CDEFEC', 0.22));
      canvas.drawOval(oval(0, y, rx, ry), line('#FFFFFF', 1.4, 0.75, 0.4));
      canvas.drawPath(
        shape(`M${-narrow + 6} ${foot + 3} A${narrow - 5} ${(narrow - 5) * round} 0 0 0 ${narrow - 8} ${foot + 4}`),
        line('#FFFFFF', 2.4, 0.8, 0.7),
      );
      // the window, bent round the wall, and once more from behind
      const pane = (svg: string, opacity: number) => canvas.drawPath(shape(svg), fill('#FFFFFF', opacity, 0.7));
      pane('M-60 -62 C-54 -58 -48 -55 -42 -53 L-39 -12 C-45 -13 -51 -16 -56 -19Z', 0.72);
      pane('M-55.5 -13 C-50 -10 -45 -8 -38.5 -7 L-36 36 C-41 35 -46 33 -50.5 30Z', 0.58);
      pane('M-38 -52 C-35 -51 -32 -50 -29 -49.6 L-27 34 C-29 36 -31 36 -32.5 36Z', 0.2);
      pane('M54 -50 L59 -54 L49 58 L45 60Z', 0.4);
    });
    canvas.drawPath(way, line('#1B5F6C', 1.2, 0.5));
    canvas.drawPath(shape(`M${-wide + 0.6} ${top} L${-narrow + 0.6} ${foot}`), line('#FFFFFF', 1.3, 0.7));
  });
}

const paintDrawn = () =>
  paintStill(
    [-wide - 8, top - 34, 2 * wide + 16, foot - top + 66],
    (canvas) => {
      const wall = across(
        [-wide, 0],
        [wide, 0],
        [
          [0, '#1B6472', 0.62],
          [0.22, '#4D9AA2', 0.24],
          [0.6, '#7FBFC2', 0.16],
          [1, '#145360', 0.66],
        ],
      );
      canvas.drawPath(outline(), wall);
      canvas.drawPath(outline(), line('#1D6472', 5, 0.7));
      canvas.drawOval(oval(0, top, wide, wide * round), line('#1D6472', 5, 0.6));
      canvas.drawPath(shape(`M-42 ${top + 50} L-34 ${foot - 40}`), line('#FFFFFF', 13, 0.9));
    },
    1,
  );

const paintDull = () =>
  paintStill(
    [-wide, top, 2 * wide, foot - top + 20],
    (canvas) =>
      inside(canvas, outline(), () =>
        canvas.drawPath(
          shape(
            `M-80 ${top + 40} C-50 ${top + 30} -40 ${top + 90} -16 ${top + 62} C6 ${top + 30} 30 ${top + 96} 80 ${top + 36} V${foot + 8} H-80Z`,
          ),
          across(
            [-wide, 0],
            [wide, 0],
            [
              [0, '#FFD0D4', 0.9],
              [1, '#D88A9A', 0.85],
            ],
          ),
        ),
      ),
    1,
  );

/** A round lip: one sees all of it. */
const paintLip = () =>
  paintStill([-wide - 8, -wide * round - 8, 2 * wide + 16, 2 * wide * round + 16], (canvas) => {
    canvas.drawOval(oval(0, 0.8, wide - 1, wide * round), line('#1B5F6C', 3.6, 0.55));
    canvas.drawOval(oval(0, 0, wide - 1, wide * round), line('#D9F3F0', 2.4, 0.9));
    canvas.drawPath(shape(`M${-wide + 2} 3 A${wide - 1} ${wide * round} 0 0 0 ${-0.1 * wide} ${wide * round}`), line('#FFFFFF', 2.8, 1));
    canvas.drawPath(
      shape(`M${0.5 * wide} ${-0.87 * wide * round} A${wide - 1} ${wide * round} 0 0 1 ${wide - 2} -3`),
      line('#FFFFFF', 2, 0.9),
    );
  });

export const paintGlass = (): GlassArt => ({
  body: paintBody(),
  lip: paintLip(),
  drawn: paintDrawn(),
  dull: paintDull(),
  veil: newPaint(),
  song: line('#FFFFFF', 1.6),
  light: softLight('#FFFFFF'),
  shade: softLight('#0C3A40'),
});

/** As it stands among other things, around its middle; upside down it shows its foot. */
export function drawTumbler(
  canvas: SkCanvas,
  { body, lip, drawn }: GlassArt,
  x: number,
  y: number,
  scale: number,
  paint: SkPaint,
  upright = 1,
) {
  'worklet';
  canvas.save();
  canvas.translate(x, y);
  canvas.scale(scale, scale * upright);
  paint.setAlphaf(1 - smoothstep(0.25, 0.9, scale));
  drawStill(canvas, drawn, paint);
  paint.setAlphaf(1);
  drawStill(canvas, body, paint);
  canvas.translate(0, GLASS.top);
  drawStill(canvas, lip, paint);
  canvas.restore();
}

function drawVeil(canvas: SkCanvas, { coat }: World, { veil }: GlassArt, fat: SkShader, bubbles: SkShader, lit: number) {
  'worklet';
  if (coat.sums[GREASE] + coat.sums[FOAM] === 0) return;
  const soil = showCells(coat.cells, COLS, COLS);
  if (!soil) return;
  const shader = VEIL_SHADER.makeShaderWithChildren([(GLASS_COAT * COLS) / (2 * PLATE), COLS / 2, lit], [soil, fat, bubbles]);
  veil.setShader(shader);
  canvas.drawRect({ x: -GLASS.wide, y: GLASS.top, width: 2 * GLASS.wide, height: GLASS.foot - GLASS.top + 20 }, veil);
  veil.setShader(null);
  shader.dispose();
  soil.dispose();
}

/** Held up over the sink: the cleaner it is, the more light falls through it onto the water. */
export function drawGlass(canvas: SkCanvas, world: World, art: GlassArt, fat: SkShader, bubbles: SkShader, paint: SkPaint, lit: number) {
  'worklet';
  const { tip, clean, song, coat, greased, came } = world;
  const clear = clean > 0 ? 1 : 1 - coat.sums[GREASE] / Math.max(1, greased);
  canvas.save();
  canvas.translate(34, 92);
  canvas.scale(1, 0.5);
  drawLight(canvas, 8, 0, 104, 0.5, art.shade);
  drawLight(canvas, 22, 6, 62, (0.25 + 0.65 * clear) * (0.3 + 0.7 * lit), art.light);
  canvas.restore();
  canvas.save();
  canvas.rotate(9 * tip.x, 0, GLASS.foot);
  drawStill(canvas, art.body, paint);
  drawVeil(canvas, world, art, fat, bubbles, lit);
  canvas.translate(0, GLASS.top);
  // it sings: its lip swings between two ovals, and the tone goes out in rings
  const swing = 0.035 * song * Math.sin(46 * came);
  canvas.save();
  canvas.scale(1 + swing, 1 - 1.6 * swing);
  drawStill(canvas, art.lip, paint);
  canvas.restore();
  if (song > 0.04) {
    for (let n = 0; n < 4; n++) {
      const t = (0.9 * came + n / 4) % 1;
      const far = 1 + 0.75 * t;
      art.song.setAlphaf(0.75 * song * (1 - t) * smoothstep(0, 0.12, t) * (0.4 + 0.6 * lit));
      canvas.drawOval(
        {
          x: -GLASS.wide * far,
          y: -GLASS.wide * GLASS.round * far,
          width: 2 * GLASS.wide * far,
          height: 2 * GLASS.wide * GLASS.round * far,
        },
        art.song,
      );
    }
  } else if (clean > 0) {
    // a glint goes round, as a finger might
    const way = world.place.still ? 2.4 : 3.4 * clean + 2.4;
    const strong = smoothstep(0, 0.5, clean) * (0.5 + 0.5 * lit);
    for (let n = 0; n < 5; n++) {
      const back = way - 0.13 * n;
      drawLight(
        canvas,
        GLASS.wide * Math.cos(back),
        GLASS.wide * GLASS.round * Math.sin(back),
        17 - 2.4 * n,
        strong * (1 - 0.18 * n),
        art.light,
      );
    }
  }
  canvas.restore();
}

export function freeGlass({ body, lip, drawn, dull }: GlassArt) {
  'worklet';
  for (const { image } of [body, lip, drawn, dull]) image.dispose();
}
