/*
 * Moves the browser's focus to a text, and the screen reader with it.
 */
import type { ReadFrom } from './readFrom.types';

export const { readFrom }: ReadFrom = {
  readFrom(text) {
    const element = text as unknown as HTMLElement | null;
    if (!element || document.activeElement?.matches('input, textarea')) return; // somebody is about to write
    // Plain text takes focus only with a tabindex; -1 keeps it out of the Tab order.
    element.tabIndex = -1;
    element.focus({ preventScroll: true });
  },
};
