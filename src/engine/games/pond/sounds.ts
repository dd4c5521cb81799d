import type { useGame } from '../../shared/stage/useGame';
import type { PondEvent } from './sim';

/** Notes that sound well in any order: C D E G A, over two octaves and up to the third C. */
const KALIMBA = [0, 1, 2, 4, 5, 7, 8, 9, 11, 12, 14];
const CHIME = [3, 4, 5, 6, 7];

export const POND_SOUNDS = [...KALIMBA.map((note) => `kalimba-${note}`), ...CHIME.map((note) => `chime-${note}`)];

const at = (scale: number[], pitch: number) => scale[Math.round(pitch * (scale.length - 1))];

/** Lets an event be heard and felt. */
export function answer({ what, pitch, loud }: PondEvent, { note, feel }: Pick<ReturnType<typeof useGame>, 'note' | 'feel'>) {
  if (what === 'open') note('chime', at(CHIME, pitch), { volume: 0.04 + 0.12 * loud });
  else if (what === 'gather') note('bowl', 1, { volume: 0.6 });
  else note('kalimba', at(KALIMBA, pitch), { volume: 0.5 * loud });

  if (what === 'touch') feel('soft');
  else if (what === 'stroke') feel('selection');
  else if (what === 'gather') feel('success');
}
