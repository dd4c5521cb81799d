import { clamp } from '@/kit/numbers/random';
import type { useGame } from '../../shared/stage/useGame';
import { fiveNotes } from '../../shared/voice/notes';
import type { Voice } from '../../shared/voice/Voice';
import { shapeOf } from './bodies';
import { type DiscEvent, PITCHES, pitchAt } from './disc';
import { earOf } from './marks';

export const DISC_SOUNDS = ['squish', 'pop-soft', 'back', 'brush', 'chime'];

/** From the rim to the middle. Beads are metal, and clay is strings. */
const METAL = fiveNotes('C4', PITCHES);
const STRINGS = fiveNotes('C3', PITCHES);

type Band = { metal?: Voice; strings?: Voice } & Pick<ReturnType<typeof useGame>, 'play' | 'feel'>;

/** Lets an event be heard and felt. The more a disc has to say at once, the softer each note. */
export function answer(event: DiscEvent, { metal, strings, play, feel }: Band, marks: number) {
  if (event.what === 'run') {
    strings?.ring(STRINGS[event.pitch], { loudness: 0.16 });
    feel('selection');
  } else if (event.what === 'made') {
    const shape = shapeOf(event.points);
    const pitch = pitchAt(earOf({ shape, points: event.points }).far);
    if (shape === 'bead') {
      play('pop-soft', { volume: 0.3, rate: 1.2 });
      metal?.ring(METAL[pitch], { loudness: 0.5 });
    } else {
      play('squish', { volume: 0.3, rate: shape === 'cushion' ? 0.75 : 1 });
      strings?.ring(STRINGS[pitch], { loudness: 0.6 });
    }
    feel('soft');
  } else if (event.what === 'touched') {
    metal?.ring(METAL[event.pitch], { loudness: 0.4 });
    feel('light');
  } else if (event.what === 'heard') {
    const loudness = clamp(1.3 / Math.sqrt(3 + marks), 0.14, 0.6);
    if (event.bead) metal?.ring(METAL[event.pitch], { loudness });
    else strings?.ring(STRINGS[event.pitch], { loudness });
    feel('selection');
  } else if (event.what === 'pushed') {
    play('brush', { volume: 0.3, rate: 0.8 });
    feel('medium');
  } else if (event.what === 'round') {
    play('chime', { volume: 0.3 });
    feel('success');
  } else if (event.what === 'back' || event.what === 'dropped') {
    play('back', { volume: 0.4 });
    feel('light');
  }
}
