import { BlendMode, FilterMode, MipmapMode, type SkCanvas, Skia, type SkPoint, TileMode, VertexMode } from '@shopify/react-native-skia';
import { newPaint } from '@/kit/canvas/brush';
import { paintImage } from '@/kit/canvas/paint';
import { compile } from '@/kit/canvas/shader';
import { LIGHT_TILE } from '@/mini-apps/sleep/aquarium/pictures';

/** Uneven light without lines, in blue: for beams and for the underside of the surface. */
const SOFT_LIGHT = compile(`
uniform float size;

half4 main(float2 at) {
  float2 p = at / size * 6.2831853;
  float light = sin(p.x + 2.0 * sin(p.y)) + sin(2.0 * p.x - p.y + 1.0) + sin(3.0 * p.x + p.y + 4.0);
  light += 0.6 * sin(5.0 * p.x - 2.0 * p.y) + 0.5 * sin(8.0 * p.x + p.y + 2.0);
  return half4(0.0, 0.0, half(clamp(0.5 + light * 0.14, 0.0, 1.0)), 1.0);
}`);

/** The waves of the surface: how often each repeats on a tile, across and down, and where it begins. Whole numbers leave no seam. */
const WAVES = [
  [3, 1, 0.4],
  [-2, 3, 2.1],
  [1, -4, 4.4],
  [4, 3, 1.2],
  [-5, 1, 5.6],
  [2, 5, 3.3],
  [5, -4, 0.9],
  [-3, -6, 2.7],
  [7, 2, 5.1],
].map(([across, down, begin]) => ({ across, down, begin, height: Math.hypot(across, down) ** -1.75 }));

const TILE = LIGHT_TILE;
const TURN = Math.PI * 2;
const RAYS = 54;
/** How far below the waves the light falls on something. */
const DEPTH = 0.36;

/** Sunlight that the waves bend: a sheet of rays, torn thin here and folded up there. Where it folds, it is bright. */
function drawNet(canvas: SkCanvas, [red, green]: [number, number], moment: number) {
  const places: SkPoint[] = [];
  const colours = [];
  const corners: number[] = [];
  for (let row = 0; row <= RAYS; row++) {
    for (let column = 0; column <= RAYS; column++) {
      const [x, y] = [(column / RAYS) * TURN, (row / RAYS) * TURN];
      let [slopeX, slopeY, xx, xy, yy] = [0, 0, 0, 0, 0];
      for (const { across, down, begin, height } of WAVES) {
        const angle = across * x + down * y + begin * moment;
        const slope = height * Math.cos(angle);
        const curve = height * Math.sin(angle);
        slopeX += slope * across;
        slopeY += slope * down;
        xx += curve * across * across;
        xy += curve * across * down;
        yy += curve * down * down;
      }
      const spread = Math.abs((1 - DEPTH * xx) * (1 - DEPTH * yy) - (DEPTH * xy) ** 2);
      const bright = 0.13 / (spread + 0.08);
      places.push({ x: ((x + DEPTH * slopeX) / TURN) * TILE, y: ((y + DEPTH * slopeY) / TURN) * TILE });
      colours.push(Float32Array.of(red * bright, green * bright, 0, 1));
      if (row === RAYS || column === RAYS) continue;
      const corner = row * (RAYS + 1) + column;
      corners.push(corner, corner + 1, corner + RAYS + 1, corner + 1, corner + RAYS + 2, corner + RAYS + 1);
    }
  }
  const sheet = Skia.MakeVertices(VertexMode.Triangles, places, null, colours, corners);
  const paint = Skia.Paint();
  paint.setBlendMode(BlendMode.Plus);
  // What leaves the tile on one side comes in on the other.
  for (let i = 0; i < 9; i++) {
    canvas.save();
    canvas.translate(((i % 3) - 1) * TILE, (Math.floor(i / 3) - 1) * TILE);
    canvas.drawVertices(sheet, BlendMode.Dst, paint);
    canvas.restore();
  }
  sheet.dispose();
}

/** The tile with all of its light. */
export function paintLight(canvas: SkCanvas) {
  const soft = newPaint();
  soft.setShader(SOFT_LIGHT.makeShader([TILE]));
  canvas.drawPaint(soft);
  const sharp = paintImage(TILE, TILE, (net) => {
    drawNet(net, [1, 0], 1);
    drawNet(net, [0, 1], 5);
  });
  // The sun is a disc: its light has soft edges, and a wide glow around them.
  const glow = newPaint(BlendMode.Plus);
  glow.setShader(sharp.makeShaderOptions(TileMode.Repeat, TileMode.Repeat, FilterMode.Linear, MipmapMode.None));
  for (const [blur, strength] of [
    [1.3, 0.75],
    [5, 0.6],
  ]) {
    glow.setAlphaf(strength);
    glow.setImageFilter(Skia.ImageFilter.MakeBlur(blur, blur, TileMode.Clamp, null));
    canvas.drawRect(Skia.XYWHRect(-20, -20, TILE + 40, TILE + 40), glow);
  }
}
