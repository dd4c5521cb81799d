import { loadData, Skia, type SkTypefaceFontProvider } from '@shopify/react-native-skia';
import { FONTS, type FontName } from '../look/fonts';
import { paintImage } from './paint';
import type { Typeset } from './typeset.types';

let own: SkTypefaceFontProvider | undefined;
const loading = new Map<FontName, Promise<void>>();

async function load(font: FontName) {
  const typeface = await loadData(FONTS[font], (data) => Skia.Typeface.MakeFreeTypeFaceFromData(data));
  own ??= Skia.TypefaceFontProvider.Make();
  if (typeface) own.registerFont(typeface, font);
}

/** What our font lacks comes from the phone's. */
function lineOf(text: string, font: FontName, fontSize: number, ink = 'black') {
  const builder = Skia.ParagraphBuilder.Make({ maxLines: 1 }, own);
  const line = builder
    .pushStyle({ color: Skia.Color(ink), fontFamilies: [font], fontSize })
    .addText(text)
    .build();
  line.layout(100_000);
  return line;
}

export const { loadFont, lineWidth, paintLine }: Typeset = {
  loadFont(font) {
    const known = loading.get(font) ?? load(font);
    loading.set(font, known);
    return known;
  },
  lineWidth(text, font, size) {
    const line = lineOf(text, font, size);
    const width = line.getLongestLine();
    line.dispose();
    return width;
  },
  paintLine(text, font, size, ink, { columns, rows, x, y, detail }) {
    const line = lineOf(text, font, size, ink);
    const baseline = line.getLineMetrics()[0]?.baseline ?? size;
    const image = paintImage(columns, rows, (canvas) => {
      canvas.scale(detail, detail);
      line.paint(canvas, x, y - baseline);
    });
    line.dispose();
    return image;
  },
};
