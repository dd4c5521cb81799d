import { BlurStyle, ClipOp, PaintStyle, type SkImage, Skia, TileMode } from '@shopify/react-native-skia';
import { type Board, FRONT, middleOf, ROOM } from '@/engine/shared/cells/layout';
import { paintImage } from '@/kit/canvas/paint';
import { compile } from '@/kit/canvas/shader';
import { luminance } from '@/kit/numbers/colour';
import { type Matter, surface } from './matter';
import { LIT } from './shaders';

/** The board's corners. */
const ROUND = 11;
/** How far the rounded lip of a hollow reaches over the wood, in points. */
const LIP = 1.4;

const HOLLOW = compile(`${LIT}
uniform float cell;
uniform float pixels;
uniform float glint;
float hollow(float2 p) { return box(p, float2(0.5 * cell), 0.13 * cell); }

half4 main(float2 at) {
  float2 p = at / pixels - 0.5 * cell - ${LIP};
  float edge = hollow(p);
  float2 away = float2(hollow(p + float2(0.5, 0.0)), hollow(p + float2(0.0, 0.5))) - edge;
  // Walls lean into the hollow: the far ones shine, the near ones lie in the dark.
  float lean = -2.0 * dot(away, SIDE);
  float lip = smoothstep(1.15, 0.1, abs(edge - 0.25)) * lean * (lean > 0.0 ? 0.42 * glint : 0.4);
  float shade = 0.0;
  for (int i = 1; i <= 6; i++) shade += smoothstep(-0.9, 0.9, hollow(p + SIDE * (0.035 * cell + 0.3) * float(i))) / 6.0;
  float inside = smoothstep(0.3, -0.3, edge);
  return film(mix(lip, -0.26 - 0.5 * shade + max(lip, 0.0), inside), 1.0);
}`);

/** A board of wood with its hollows and its shadow. Its corner lies `ROOM` points in from the picture's. Painted once. */
export function paintBoard(board: Board, matter: Matter, grain: SkImage, shadow: number, pixelRatio: number) {
  const { width, height, columns, rows, cell } = board;
  const pixels = (points: number) => Math.ceil((points + 2 * ROOM) * pixelRatio);
  const outline = (x: number, y: number, inset = 0) =>
    Skia.RRectXY(Skia.XYWHRect(x + inset, y + inset, width - 2 * inset, height - 2 * inset), ROUND - inset, ROUND - inset);

  // Dark wood throws less light back; at full strength every edge would be an outline.
  const glint = Math.min(1, 0.18 + 1.9 * luminance(matter.pale) ** 0.7);

  const side = Math.ceil((cell + 2 * LIP) * pixelRatio);
  const hollow = paintImage(side, side, (canvas) => {
    const paint = Skia.Paint();
    paint.setShader(HOLLOW.makeShader([cell, pixelRatio, glint]));
    canvas.drawPaint(paint);
  });

  const picture = paintImage(pixels(width), pixels(height + FRONT), (canvas) => {
    canvas.scale(pixelRatio, pixelRatio);
    canvas.translate(ROOM, ROOM);
    const dark = Skia.Paint();
    dark.setAntiAlias(true);
    for (const [blur, strength, x, y] of [
      [9, 0.55, 5, FRONT + 6],
      [2.2, 0.6, 1, FRONT + 1.5],
    ]) {
      dark.setColor(Float32Array.of(0.1, 0.06, 0.03, strength * shadow));
      dark.setMaskFilter(Skia.MaskFilter.MakeBlur(BlurStyle.Normal, blur, true));
      canvas.drawRRect(outline(x, y, 1), dark);
    }
    dark.setMaskFilter(null);
    dark.setAlphaf(1);

    // The front, in the board's own shade.
    canvas.save();
    canvas.clipRect(Skia.XYWHRect(-1, height - ROUND, width + 2, ROUND + FRONT + 1), ClipOp.Intersect, false);
    canvas.drawRRect(outline(0, FRONT), surface(matter, grain, { x: 0, y: 90 }));
    const from = { x: 0, y: height - ROUND };
    const shade = [0.25, 0.4, 0.66].map((part) => Float32Array.of(0.05, 0.03, 0.05, part));
    dark.setShader(Skia.Shader.MakeLinearGradient(from, { x: 0, y: height + FRONT }, shade, [0, 0.55, 1], TileMode.Clamp));
    canvas.drawRRect(outline(0, FRONT), dark);
    canvas.restore();

    canvas.drawRRect(outline(0, 0), surface(matter, grain, { x: 0, y: 0 }));

    // The rounded rim catches the light above and on the left, and turns away from it below and on the right.
    const rim = Skia.Paint();
    rim.setAntiAlias(true);
    rim.setStyle(PaintStyle.Stroke);
    canvas.save();
    canvas.clipRRect(outline(0, 0), ClipOp.Intersect, true);
    const ends = [
      Float32Array.of(1, 0.97, 0.9, 0.55 * glint),
      Float32Array.of(1, 0.97, 0.9, 0.02),
      Float32Array.of(0.05, 0.03, 0.05, 0.12),
      Float32Array.of(0.05, 0.03, 0.05, 0.5),
    ];
    rim.setShader(
      Skia.Shader.MakeLinearGradient({ x: 0.2 * width, y: 0 }, { x: 0.8 * width, y: height }, ends, [0, 0.45, 0.55, 1], TileMode.Clamp),
    );
    for (const [wide, blur] of [
      [5, 1.6],
      [1.6, 0.4],
    ]) {
      rim.setStrokeWidth(wide);
      rim.setMaskFilter(Skia.MaskFilter.MakeBlur(BlurStyle.Normal, blur, true));
      canvas.drawRRect(outline(0, 0), rim);
    }
    canvas.restore();

    const floor = surface(matter, grain, { x: 60, y: 150 });
    const over = Skia.Paint();
    for (let row = 0; row < rows; row++) {
      for (let column = 0; column < columns; column++) {
        const [x, y] = [middleOf(board, column) - cell / 2, middleOf(board, row) - cell / 2];
        canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(x, y, cell, cell), 0.13 * cell, 0.13 * cell), floor);
        canvas.drawImageRect(
          hollow,
          Skia.XYWHRect(0, 0, side, side),
          Skia.XYWHRect(x - LIP, y - LIP, side / pixelRatio, side / pixelRatio),
          over,
        );
      }
    }

    // One light over the whole board.
    const light = [Float32Array.of(1, 0.95, 0.82, 0.08), Float32Array.of(1, 0.95, 0.82, 0), Float32Array.of(0.05, 0.03, 0.08, 0.18)];
    over.setShader(
      Skia.Shader.MakeLinearGradient({ x: 0.1 * width, y: 0 }, { x: 0.9 * width, y: height }, light, [0, 0.4, 1], TileMode.Clamp),
    );
    canvas.drawRRect(outline(0, 0), over);
  });
  hollow.dispose();
  return picture;
}
