import { space } from '@/kit';

/** Where the parts of a guided practice stand in the play area. */
export function layoutOf(height: number, waiting: boolean) {
  const cue = Math.min(Math.max(0.3 * height, 150), 230);
  const art = Math.max(1, height - cue);
  return { cue, art, panelTop: Math.min(art, Math.max(110, (waiting ? 0.32 : 0.4) * height)) };
}

const SMALLEST = 15;
/** Of the room for a line: its title and the gaps. */
const AROUND = 44;

export const cueHeight = (size: number) => Math.round(1.48 * size);

function linesOf(text: string, perLine: number) {
  let [lines, used] = [1, 0];
  for (const word of text.split(' ')) {
    if (used > 0 && used + 1 + word.length > perLine) {
      lines++;
      used = word.length;
    } else used += (used > 0 ? 1 : 0) + word.length;
  }
  return lines;
}

/** The largest size at which a line fits its panel. `fontScale` is how much larger the phone shows all text. */
export function fitCue(text: string, largest: number, width: number, panelHeight: number, fontScale = 1) {
  const [wide, high] = [(width - 2 * space.xl) / fontScale, (panelHeight - AROUND) / fontScale];
  for (let size = largest; size > SMALLEST; size--) {
    const perLine = Math.max(8, Math.floor(wide / (0.53 * size)));
    if (linesOf(text, perLine) * cueHeight(size) <= high) return size;
  }
  return Math.min(largest, SMALLEST);
}
