import { readFileSync } from 'node:fs';
import { Skia } from '@shopify/react-native-skia';
import { FONTS, type FontName } from '@/kit/look/fonts';

/** In this workshop a font of the app is the name of its file. */
export function typefaceOf(name: FontName) {
  const typeface = Skia.Typeface.MakeFreeTypeFaceFromData(Skia.Data.fromBytes(new Uint8Array(readFileSync(String(FONTS[name])))));
  if (!typeface) throw new Error(`The font ${name} cannot be read`);
  return typeface;
}
