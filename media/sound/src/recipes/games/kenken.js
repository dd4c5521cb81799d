/** Small round birds that whistle: each note begins with a soft tongue, scoops up to its tone and falls off. */
import { filter } from '../../lib/filters.js';
import { reverb } from '../../lib/reverb.js';
import { RATE, Sound } from '../../lib/sound.js';

const wall = { t60: 0.5, dark: 1.1, delay: 0.006, seed: 'kitchen' };

const peep =
  (hertz, { scoop, seconds, trill = 0 }) =>
  (random) => {
    const out = new Float32Array(Math.round(seconds * RATE));
    let phase = 0;
    for (let i = 0; i < out.length; i++) {
      const t = i / RATE;
      const way = t / seconds;
      const tone = hertz * (1 - scoop * Math.exp(-t / 0.018) - 0.05 * way ** 3 + trill * Math.sin(2 * Math.PI * 31 * t));
      phase += (2 * Math.PI * tone) / RATE;
      const loud = Math.min(1, t / 0.012) * Math.sin(Math.PI * Math.min(1, 0.5 + 0.5 * way)) ** 0.8;
      const breath = 0.02 * (2 * random.next() - 1);
      out[i] = loud * (Math.sin(phase) + 0.11 * Math.sin(2 * phase + 0.7) + 0.03 * Math.sin(3 * phase) + breath);
    }
    return reverb(filter(Sound.seconds(seconds + 0.25).add(out, 0, 0.6), 'lowpass', 5200, 0.6), wall, 0.2);
  };

export const sounds = {
  'choir-peep-0': { loudness: -24, mono: true, make: peep(1568, { scoop: 0.16, seconds: 0.15 }) },
  'choir-peep-1': { loudness: -24, mono: true, make: peep(1568, { scoop: 0.24, seconds: 0.13, trill: 0.006 }) },
  'choir-peep-2': { loudness: -24, mono: true, make: peep(1568, { scoop: 0.1, seconds: 0.18, trill: 0.011 }) },
};

export const heard = {
  'choir-peep': 'animal peeps, a round bird sings a note',
};
