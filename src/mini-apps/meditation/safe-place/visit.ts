import { CLOSING, PROMPTS } from './moods';

export const LENGTHS = [3, 5, 10, 15];
/** A shorter visit is not counted. */
export const COUNTED_MS = 10_000;

const LINE = { from: 1500, to: 10_000 };
const FIRST_PROMPT = 12_000;
const CLOSING_MS = 16_000;
/** In the time of each prompt, when it appears and how long it stays. */
const PROMPT = { after: 2000, longest: 11_000, rest: 3500 };

export type Guidance = { key: string; text: string };

/** What is said after so much of a visit. `line` opens it. */
export function promptAt(elapsedMs: number, totalMs: number, line: string): Guidance | undefined {
  if (totalMs - elapsedMs < CLOSING_MS) return { key: 'closing', text: CLOSING };
  if (elapsedMs > LINE.from && elapsedMs < LINE.to) return { key: 'open', text: line };
  const slot = (totalMs - FIRST_PROMPT - CLOSING_MS) / PROMPTS.length;
  const since = elapsedMs - FIRST_PROMPT;
  const k = Math.floor(since / slot);
  const into = since - k * slot - PROMPT.after;
  if (k < 0 || k >= PROMPTS.length || into <= 0 || into >= Math.min(PROMPT.longest, slot - PROMPT.rest)) return;
  return { key: `p${k}`, text: PROMPTS[k] };
}
