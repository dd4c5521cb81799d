import { BlendMode, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { THINGS } from '@/engine/games/zen-garden/pictures';
import { TOOLS, type Tool } from '@/engine/games/zen-garden/tools';
import { across, fill, inside, mottle, onto, type Stop } from '@/kit/canvas/brush';

const box = (x: number, y: number, width: number, height: number, round: number) =>
  Skia.RRectXY(Skia.XYWHRect(x, y, width, height), round, round);

/** A rounded bar of wood with its fibres along it, lit from above. */
function bar(canvas: SkCanvas, [x, y, width, height]: readonly [number, number, number, number], round: number, tones: readonly string[]) {
  const outline = Skia.PathBuilder.Make()
    .addRRect(box(x, y, width, height, round))
    .detach();
  const upright = height > width;
  const stops: Stop[] = [
    [0, tones[0]],
    [0.3, tones[1]],
    [0.62, tones[2]],
    [1, tones[3]],
  ];
  inside(canvas, outline, () => {
    canvas.drawPaint(upright ? across([x, y], [x + width, y], stops) : across([x, y], [x, y + height], stops));
    const fibres: readonly [number, number] = upright ? [1.3, 44] : [44, 1.3];
    canvas.drawPaint(onto(mottle('#3A1708', fibres, 0.22, 7 + width), BlendMode.SrcATop));
    canvas.drawPaint(onto(mottle('#FFE2BD', [fibres[0] * 1.4, fibres[1] * 1.4], 0.16, 3 + height), BlendMode.SrcATop));
  });
}

const ORANGE = ['#F0A970', '#DC8449', '#C97038', '#94491F'] as const;

/** The head of a tool, turned to be pulled to the right. */
export function head(canvas: SkCanvas, tool: Tool) {
  const { width, grooves } = TOOLS[tool];
  if (tool !== 'board') {
    const gap = width / grooves;
    const thick = Math.min(6, 0.42 * gap);
    for (let n = 0; n < grooves; n++) {
      const y = (n + 0.5 - grooves / 2) * gap;
      canvas.drawRRect(box(1, y - thick / 2, 8, thick, thick / 2), fill('#8F4A22'));
      canvas.drawRRect(box(1, y - thick / 2, 7, thick * 0.45, thick / 4), fill('#C97A45', 0.8));
    }
  }
  bar(canvas, [-5.5, -width / 2 - 1.5, 11, width + 3], 4.5, ORANGE);
}

export function pole(canvas: SkCanvas) {
  const { width, height, atX, atY } = THINGS.pole;
  bar(canvas, [-atX + 1, -atY + 1.5, width - 2, height - 3], 4.4, ORANGE);
  canvas.drawCircle(1.5, 0, 1.6, fill('#7A3A18'));
}

/** One side of the frame. Its length is stretched. */
export function plank(canvas: SkCanvas) {
  const { width, height } = THINGS.plank;
  bar(canvas, [0, 0, width, height], 0, ['#A8714F', '#925E42', '#8A573D', '#7B4C36']);
}
