import { createContext, type RefObject, useContext, useEffect, useMemo, useRef, useState } from 'react';
import type { ScrollView, View } from 'react-native';
import { space, useArea } from '@/kit';

/** No phone's keyboard is lower, and no row of buttons as high. */
const KEYBOARD = 160;

/** Whether a keyboard has taken a part of the page. */
export function useKeyboardUp() {
  const { height } = useArea();
  const [tallest, setTallest] = useState(height);
  if (height > tallest) setTallest(height);
  return height < tallest - KEYBOARD;
}

type Page = { keyboardUp: boolean; reveal: (field: View) => void };

export const PageContext = createContext<Page>({ keyboardUp: false, reveal() {} });

/** For the page: lets its fields scroll to where they can be seen. */
export function useRevealing(scroll: RefObject<ScrollView | null>, content: RefObject<View | null>, keyboardUp: boolean) {
  const { height: room } = useArea();
  return useMemo(() => {
    const reveal = (field: View) => {
      if (!content.current) return;
      // In a longer one, the system keeps to the line that is being written.
      field.measureLayout(content.current, (_x, y, _width, height) => height < room && scroll.current?.scrollTo({ y: y - space.sm }));
    };
    return { keyboardUp, reveal };
  }, [scroll, content, room, keyboardUp]);
}

/** For a field: once the keyboard is up, the page begins with it. */
export function useRevealed() {
  const { keyboardUp, reveal } = useContext(PageContext);
  const box = useRef<View>(null);
  const [writing, setWriting] = useState(false);
  useEffect(() => {
    if (writing && keyboardUp && box.current) reveal(box.current);
  }, [writing, keyboardUp, reveal]);
  return { box, field: { onFocus: () => setWriting(true), onBlur: () => setWriting(false) } };
}
