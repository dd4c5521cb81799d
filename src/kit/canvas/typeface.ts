import { loadData, Skia } from '@shopify/react-native-skia';
import { FONTS, type FontName } from '../look/fonts';

/** One of the app's fonts, for a canvas. */
export async function loadTypeface(name: FontName) {
  const typeface = await loadData(FONTS[name], (data) => Skia.Typeface.MakeFreeTypeFaceFromData(data));
  if (!typeface) throw new Error(`The font ${name} cannot be read`);
  return typeface;
}
