import { AlphaType, ColorType, Skia } from '@shopify/react-native-skia';
import { premultiplied } from './paint';
import type { Typeset } from './typeset.types';

// The canvas library has no system fonts in a browser. The page has: it writes the line and hands it over.
const page = () => document.createElement('canvas').getContext('2d', { willReadFrequently: true }) as CanvasRenderingContext2D;
let ruler: CanvasRenderingContext2D | undefined;

const cssFont = (font: string, size: number) => `${size}px "${font}", sans-serif`;

export const { loadFont, lineWidth, paintLine }: Typeset = {
  loadFont: (font) => document.fonts.load(cssFont(font, 16)).then(() => {}),
  lineWidth(text, font, size) {
    ruler ??= page();
    ruler.font = cssFont(font, size);
    return ruler.measureText(text).width;
  },
  paintLine(text, font, size, ink, { columns, rows, x, y, detail }) {
    const sheet = page();
    sheet.canvas.width = columns;
    sheet.canvas.height = rows;
    sheet.scale(detail, detail);
    sheet.font = cssFont(font, size);
    sheet.fillStyle = ink;
    sheet.fillText(text, x, y);
    const pixels = new Uint8Array(sheet.getImageData(0, 0, columns, rows).data.buffer);
    const format = { width: columns, height: rows, colorType: ColorType.RGBA_8888, alphaType: AlphaType.Unpremul };
    const image = Skia.Image.MakeImage(format, Skia.Data.fromBytes(pixels), 4 * columns);
    if (!image) throw new Error('There is no memory for a line of text');
    return premultiplied(image);
  },
};
