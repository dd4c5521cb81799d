import { COLOURS } from '../../shared/strokes/colours';
import type { Tool } from './hands';
import type { Work } from './play';
import { SEEN } from './sketches';

/** One thing to try at a time, as long as the sheet asks for it, and a word for a tool that can do nothing yet. */
export function hintFor({ colours, wet }: Work, steps: number, tool: Tool) {
  const bare = colours.length === 0;
  if (tool === 'salt' && (bare || !wet)) return 'Salt draws its stars in wet colour.';
  if (tool === 'dry' && bare) return 'The dry brush lifts colour. Paint some first.';
  if (colours.length < 2 && steps < 2 && (wet || bare)) return 'Paint a stripe, and another colour close to it.';
  if (wet && steps === 3) return 'Lean the sheet with two fingers, and the colours run.';
  if (!wet && !bare && steps > 0 && steps < 9) return 'Dry. Rest a finger on it, and it is wet again.';
}

/** What hangs there, in one dry line. */
export function praise({ colours, drawing }: Work) {
  const [last, before] = [...colours].reverse().map((colour) => COLOURS[colour].name);
  if (drawing) return SEEN[drawing];
  return before ? `${before} met ${last}.` : `${last}, and nothing else.`;
}
