/*
 * Shrinks a text by comparing the width of its words with that of its box, again whenever fonts
 * are ready, the box resizes or the words change.
 */
import type { FitLine } from './fitLine.types';

const SMALLEST = 0.5;

export const fitLine: FitLine = (text) => {
  const line = text as unknown as HTMLElement | null;
  if (!line) return;
  const size = Number.parseFloat(getComputedStyle(line).fontSize);
  const words = document.createRange();
  const fit = () => {
    // Back to full size before measuring, or text once shrunk could never grow again.
    line.style.fontSize = `${size}px`;
    words.selectNodeContents(line);
    const share = line.getBoundingClientRect().width / words.getBoundingClientRect().width; // clientWidth may be rounded up
    // Rounded down so that it surely fits: 17 px at a share of 0.83 gives 14.1 px. Below a share
    // of 0.5 the text stays at half size and overflows.
    if (share < 1) line.style.fontSize = `${Math.floor(size * Math.max(SMALLEST, share) * 10) / 10}px`;
  };
  document.fonts.ready.then(fit);
  const resized = new ResizeObserver(fit);
  const changed = new MutationObserver(fit);
  resized.observe(line);
  changed.observe(line, { characterData: true, childList: true, subtree: true });
  return () => {
    resized.disconnect();
    changed.disconnect();
  };
};
