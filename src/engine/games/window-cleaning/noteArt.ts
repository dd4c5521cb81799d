import { ClipOp, type SkCanvas, Skia, type SkPaint } from '@shopify/react-native-skia';
import { across, fill } from '@/kit/canvas/brush';
import { drawStill, paintStill, type Still } from '@/kit/canvas/still';
import { loadTypeface } from '@/kit/canvas/typeface';
import { hash01, smoothstep } from '@/kit/numbers/random';
import type { Layer } from '../../shared/folding/layers';
import { FLUTTERS, layersOf, NOTE, type Note } from './notes';

/** Both sides of a note, and the shadow of what comes off. */
export type NoteArt = { front: Still; back: Still; shade: SkPaint };

const BOX = [0, 0, NOTE.width, NOTE.height] as const;
const DETAIL = 3;
const SIZE = 13;

/** Lined paper, a little yellow, with words in the middle and a strip of tape. */
export async function paintNote(lines: readonly string[]): Promise<NoteArt> {
  const font = Skia.Font(await loadTypeface('Fraunces_400Regular_Italic'), SIZE);
  const paper = (canvas: SkCanvas, from: string, to: string) =>
    canvas.drawPaint(
      across(
        [0, 0],
        [NOTE.width, NOTE.height],
        [
          [0, from],
          [1, to],
        ],
      ),
    );
  const ink = fill('#3A3350');
  return {
    front: paintStill(
      BOX,
      (canvas) => {
        paper(canvas, '#FFFBEA', '#F4E6BC');
        for (let y = 20; y < NOTE.height; y += 20) canvas.drawLine(0, y, NOTE.width, y, fill('#8FB4C8', 0.35));
        lines.forEach((text, n) => {
          const wide = font.getGlyphWidths(font.getGlyphIDs(text)).reduce((sum, width) => sum + width, 0);
          const y = NOTE.height / 2 + 5 + (n - (lines.length - 1) / 2) * 20;
          canvas.drawText(text, (NOTE.width - wide) / 2 + 2 * hash01(n) - 1, y, ink, font);
        });
      },
      DETAIL,
    ),
    back: paintStill(BOX, (canvas) => paper(canvas, '#FFFFFF', '#E9E2D2'), 1),
    shade: fill('#1A2034'),
  };
}

const pathOf = (points: readonly number[]) => {
  'worklet';
  const corners = [];
  for (let i = 0; i < points.length; i += 2) corners.push({ x: points[i], y: points[i + 1] });
  return Skia.PathBuilder.Make().addPoly(corners, true).detach();
};

function drawLayer(canvas: SkCanvas, { points, place: [a, b, c, d, e, f], back }: Layer, lifted: number, art: NoteArt, over: SkPaint) {
  'worklet';
  const path = pathOf(points);
  // Three shadows, each fainter and farther, are as good as a soft one.
  for (const far of [3, 2, 1]) {
    art.shade.setAlphaf(0.1);
    canvas.save();
    canvas.concat([a, c, e + far * (0.6 + lifted), b, d, f + far * (0.9 + lifted), 0, 0, 1]);
    canvas.drawPath(path, art.shade);
    canvas.restore();
  }
  canvas.save();
  canvas.concat([a, c, e, b, d, f, 0, 0, 1]);
  canvas.clipPath(path, ClipOp.Intersect, true);
  drawStill(canvas, back ? art.back : art.front, over);
  canvas.restore();
  path.dispose();
}

/** On the glass, whose upper left corner is at 0, 0. */
export function drawNote(canvas: SkCanvas, note: Note, still: boolean, art: NoteArt, over: SkPaint) {
  'worklet';
  const { x, y, scale, turn, off = 0 } = note;
  if (off >= FLUTTERS) return;
  const { layers, rest } = layersOf(note);
  const t = still ? 0 : off;
  canvas.save();
  over.setAlphaf(smoothstep(FLUTTERS, FLUTTERS - 0.5, off));
  canvas.translate(x + 26 * Math.sin(5 * t), y + 300 * t * t + 30 * t);
  canvas.scale(scale, scale);
  canvas.rotate((turn * 180) / Math.PI + 40 * t * Math.cos(4 * t), t ? NOTE.width / 2 : 0, t ? NOTE.height / 2 : 0);
  for (let n = 0; n < layers.length; n++) drawLayer(canvas, layers[n], n >= rest ? 1.6 : 0, art, over);
  canvas.restore();
  over.setAlphaf(1);
}

export function freeNote({ front, back }: NoteArt) {
  'worklet';
  front.image.dispose();
  back.image.dispose();
}
