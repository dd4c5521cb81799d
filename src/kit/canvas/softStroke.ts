import { ClipOp, PaintStyle, Skia, type SkSurface, StrokeCap, TileMode } from '@shopify/react-native-skia';

/**
 * A wide stroke with a soft edge that grows by one line at a time. Drawn whole, a stroke costs more with every move, until
 * the finger leaves the picture behind.
 */
export type SoftStroke = { hard: SkSurface; soft: SkSurface };

export function newStroke(width: number, height: number): SoftStroke {
  const newSurface = () => {
    const surface = Skia.Surface.Make(Math.ceil(width), Math.ceil(height));
    if (!surface) throw new Error('There is no memory for the stroke');
    return surface;
  };
  return { hard: newSurface(), soft: newSurface() };
}

const LINE = Skia.Paint();
LINE.setStyle(PaintStyle.Stroke);
LINE.setStrokeCap(StrokeCap.Round);
const SOFTENED = Skia.Paint();
const CLEAR = Skia.Color('transparent');

/** Adds a line, and softens anew only what lies around it. */
export function growStroke({ hard, soft }: SoftStroke, x1: number, y1: number, x2: number, y2: number, radius: number, softness: number) {
  'worklet';
  LINE.setStrokeWidth(2 * radius);
  hard.getCanvas().drawLine(x1, y1, x2, y2, LINE);

  const around = (reach: number) => {
    const x = Math.max(0, Math.floor(Math.min(x1, x2) - reach));
    const y = Math.max(0, Math.floor(Math.min(y1, y2) - reach));
    const right = Math.min(hard.width(), Math.ceil(Math.max(x1, x2) + reach));
    const bottom = Math.min(hard.height(), Math.ceil(Math.max(y1, y2) + reach));
    return { x, y, width: right - x, height: bottom - y };
  };
  const blur = Math.ceil(3 * softness);
  const changed = around(radius + blur);
  if (changed.width <= 0 || changed.height <= 0) return; // the finger has left the view
  const source = around(radius + 2 * blur);
  const image = hard.makeImageSnapshot(source);
  SOFTENED.setImageFilter(softness > 0 ? Skia.ImageFilter.MakeBlur(softness, softness, TileMode.Decal, null) : null);
  const canvas = soft.getCanvas();
  canvas.save();
  canvas.clipRect(changed, ClipOp.Intersect, false);
  canvas.clear(CLEAR);
  canvas.drawImage(image, source.x, source.y, SOFTENED);
  canvas.restore();
  image.dispose();
}
