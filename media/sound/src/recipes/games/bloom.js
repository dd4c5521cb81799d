import { filter } from '../../lib/filters.js';
import { Sound } from '../../lib/sound.js';

/** Wing beats in one ring, which is a little longer than a second: whole ones, so that it closes. */
const WINGS = 172;

export const sounds = {
  /** A bumblebee: wings that beat unevenly, loud and soft as it turns on the spot. */
  'bee-hum': {
    loudness: -24,
    quality: 2,
    repeats: true,
    make: () => {
      const out = Sound.ring(1.024); // whole blocks: a player that trims nothing gets no gap
      const hum = new Float32Array(out.length);
      const turn = (2 * Math.PI) / hum.length;
      for (let i = 0; i < hum.length; i++) {
        const wanders = 1.5 * Math.sin(3 * turn * i) + 0.8 * Math.sin(7 * turn * i + 1);
        const beat = WINGS * turn * i + wanders;
        const force = 0.75 + 0.16 * Math.sin(5 * turn * i) + 0.09 * Math.sin(11 * turn * i + 2);
        for (let part = 1; part <= 9; part++)
          hum[i] += (force * Math.sin(part * beat + 0.4 * part * part)) / part ** (part % 2 ? 0.9 : 1.2);
      }
      return filter(out.add(hum, 0, 0.2), 'lowpass', 1100, 0.6);
    },
  },
};

export const heard = {
  'bee-hum': 'animal hums, a bumblebee on the spot',
};
