import type { SkImage } from '@shopify/react-native-skia';
import { useCallback, useEffect, useRef, useState } from 'react';
import { useLetters } from '@/kit/canvas/letters';
import type { Still } from '@/kit/canvas/still';
import { useFontScale } from '@/platform/fontScale';
import { WRITING, writePage } from './paper';
import type { Point } from './world';

type Written = { text: string; strokes: Point[][] };

/**
 * What is written on the sheet in the machine. It is stored nowhere. For a moment it outlives the game, because a change of the theme or
 * the window closes that and opens it again.
 */
let inHand: Written = { text: '', strokes: [] };
let letGo: ReturnType<typeof setTimeout> | undefined;
const MOMENT_MS = 2500;

/** The words, and the page that is made of them: `lay` puts it into the machine, blank where there is none. */
export function useSheet(paper: Still | undefined, lay: (page: SkImage | null, writing: boolean) => void) {
  const [text, setText] = useState(inHand.text);
  const [writing, setWriting] = useState(false);
  const larger = useFontScale();
  const letters = useLetters(WRITING.font, WRITING.size * larger);

  const page = useCallback(
    (words: string) => {
      const { strokes } = inHand;
      return paper && (words.trim() || strokes.length) ? writePage(paper, words, strokes, letters, larger) : null;
    },
    [paper, letters, larger],
  );

  useEffect(() => {
    clearTimeout(letGo);
    return () => {
      letGo = setTimeout(() => {
        inHand = { text: '', strokes: [] };
      }, MOMENT_MS);
    };
  }, []);

  // what was in the hand before the theme changed
  const laid = useRef(false);
  useEffect(() => {
    if (laid.current || !paper || !letters) return;
    laid.current = true;
    if (inHand.text || inHand.strokes.length) lay(page(inHand.text), false);
  }, [paper, letters, lay, page]);

  return {
    text,
    writing,
    written: text.trim() !== '' || inHand.strokes.length > 0,
    write(next: string) {
      inHand.text = next;
      setText(next);
    },
    scrawl: (line: Point[]) => void inHand.strokes.push(line),
    lift() {
      if (writing) return;
      setWriting(true);
      lay(page(''), true); // the words are seen in their field
    },
    putBack() {
      if (!writing) return;
      setWriting(false);
      lay(page(inHand.text), false);
    },
    /** It has gone through. */
    forget() {
      inHand = { text: '', strokes: [] };
      setText('');
    },
  };
}
