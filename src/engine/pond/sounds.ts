import { playNote } from '@/kit/sound/sound';
import { haptics } from '@/kit/touch/haptics';
import type { HostSettings } from '@/platform/engine.types';
import type { PondEvent } from './sim';

/** Notes that sound well in any order: C D E G A, over two octaves and up to the third C. */
const KALIMBA = [0, 1, 2, 4, 5, 7, 8, 9, 11, 12, 14];
const CHIME = [3, 4, 5, 6, 7];

export const POND_SOUNDS = [...KALIMBA.map((note) => `kalimba-${note}`), ...CHIME.map((note) => `chime-${note}`)];

const at = (scale: number[], pitch: number) => scale[Math.round(pitch * (scale.length - 1))];

/** Lets an event be heard and felt, as far as the user wants that. */
export function answer({ what, pitch, loud }: PondEvent, host: HostSettings) {
  if (host.sound) {
    if (what === 'open') playNote('chime', at(CHIME, pitch), { volume: 0.04 + 0.12 * loud });
    else if (what === 'gather') playNote('bowl', 1, { volume: 0.6 });
    else playNote('kalimba', at(KALIMBA, pitch), { volume: 0.5 * loud });
  }
  if (host.haptics) {
    if (what === 'touch') haptics.soft();
    else if (what === 'stroke') haptics.selection();
    else if (what === 'gather') haptics.success();
  }
}
