import { loadData, type SkFont, Skia, type SkTypefaceFontProvider } from '@shopify/react-native-skia';
import { FONTS, type FontName } from '../look/fonts';
import { paintImage } from './paint';
import { textWidth } from './textWidth';
import type { Typeset } from './typeset.types';

let own: SkTypefaceFontProvider | undefined;
const loading = new Map<FontName, Promise<void>>();

/** The fonts that measure, in this size. */
const rulers = new Map<FontName, SkFont>();
const RULER = 100;

async function load(font: FontName) {
  const typeface = await loadData(FONTS[font], (data) => Skia.Typeface.MakeFreeTypeFaceFromData(data));
  own ??= Skia.TypefaceFontProvider.Make();
  if (!typeface) return;
  own.registerFont(typeface, font);
  const ruler = Skia.Font(typeface, RULER);
  ruler.setLinearMetrics(true);
  rulers.set(font, ruler);
}

/** What our font lacks comes from the phone's. */
function lineOf(text: string, font: FontName, fontSize: number, ink = 'black') {
  const style = { maxLines: 1 };
  // A second argument that is undefined would throw on a phone.
  const builder = own ? Skia.ParagraphBuilder.Make(style, own) : Skia.ParagraphBuilder.Make(style);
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
    // To lay out a paragraph takes far longer: only for signs that our font lacks.
    const ruler = rulers.get(font);
    if (ruler && !ruler.getGlyphIDs(text).includes(0)) return (textWidth(ruler, text) * size) / RULER;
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
