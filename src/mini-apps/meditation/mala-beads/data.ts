import { STONE_IDS, STONES } from './beads';

/** Beads of one round. */
export const LENGTHS = [108, 54, 27];
export const LENGTH_CHOICES = LENGTHS.map((value) => ({ value, label: `${value} beads` }));
export const STONE_CHOICES = STONE_IDS.map((value) => ({ value, label: STONES[value].label }));

/** How each stone sounds and feels when a bead passes. `rate` is added to that of the bead. */
export const CLICKS = {
  wood: { sound: 'wood-block', volume: 0.5, rate: 0, haptic: 'light' },
  jade: { sound: 'stone-place', volume: 0.55, rate: 0.15, haptic: 'rigid' },
  quartz: { sound: 'click-soft', volume: 0.6, rate: 0.1, haptic: 'soft' },
} as const;

export const SOUNDS = ['wood-block', 'stone-place', 'click-soft', 'chime-high', 'bowl-2', 'swoosh'];

export const HELP = `A mala helps you count what you repeat: a mantra, a breath, an intention. Your fingers keep the place, so your mind can rest.

Pull the string down to move one bead, flick it, or simply tap. With each bead say your mantra once, or take one slow breath.

The large guru bead with its tassel marks the end of a round. It is not crossed: pause there, give thanks, and turn the mala for another round.

On the 108 mala, beads ringed with gold sit at 27, 54 and 81. Leave whenever you like: your place is kept.`;
