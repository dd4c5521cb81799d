import { Skia } from '@shopify/react-native-skia';
import { useEffect, useMemo, useState } from 'react';
import type { FontName } from '../look/fonts';
import { SHARP, type Still } from './still';
import { lineWidth, loadFont, paintLine } from './typeset';

/** Writes on a canvas what a user typed: emoji and all scripts, which a canvas font does not have. */
export type Letters = {
  width(text: string): number;
  /** A line as a picture, for `drawStamp`: its baseline begins at (0, 0). `detail` is in pixels a point. */
  paint(text: string, ink: string, detail?: number): Still;
};

/** Undefined until the font is there. */
export function useLetters(font: FontName, size: number): Letters | undefined {
  const [loaded, setLoaded] = useState<FontName>();
  useEffect(() => {
    let wanted = true;
    const ready = () => wanted && setLoaded(font);
    loadFont(font).then(ready, ready); // without it the line is written in another font
    return () => {
      wanted = false;
    };
  }, [font]);
  return useMemo(() => (loaded === font ? newLetters(font, size) : undefined), [loaded, font, size]);
}

/** Measures lines by their words, each of them once: to break a text is to try the same words in many lines. */
function newRuler(font: FontName, size: number) {
  const known = new Map<string, number>();
  const measure = (word: string) => {
    const width = known.get(word) ?? lineWidth(word, font, size);
    known.set(word, width);
    return width;
  };
  return (line: string) => {
    const words = line.split(' ');
    return words.reduce((sum, word) => sum + measure(word), (words.length - 1) * measure(' '));
  };
}

export function newLetters(font: FontName, size: number): Letters {
  const width = newRuler(font, size);
  return {
    width,
    paint(text, ink, detail = SHARP) {
      const margin = 0.25 * size; // letters and emoji reach beyond their place
      const columns = Math.max(1, Math.ceil((width(text) + 2 * margin) * detail));
      const rows = Math.max(1, Math.ceil((1.6 * size + margin) * detail));
      const [x, y] = [margin, 1.15 * size + margin / 2];
      const image = paintLine(text, font, size, ink, { columns, rows, x, y, detail });
      return { image, whole: Skia.XYWHRect(0, 0, columns, rows), place: Skia.XYWHRect(-x, -y, columns / detail, rows / detail) };
    },
  };
}
