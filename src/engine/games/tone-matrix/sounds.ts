import { useEffect, useRef } from 'react';
import { audio } from '@/platform/audio';
import type { OpenGame } from '../../open';
import type { Tell } from '../../shared/stage/useGame';
import { Beat } from '../../shared/voice/Beat';
import { fiveNotes } from '../../shared/voice/notes';
import { useVoice } from '../../shared/voice/useVoice';
import { SIDE } from './layout';
import { ECHO, PACE, roundSeconds, STOPS, TONE } from './loops';
import type { MatrixEvent } from './sim';

export const MATRIX_SOUNDS = ['tick', 'toggle-off', 'select', 'tap'];

/** From the lowest row to the highest. */
const PITCHES = fiveNotes('C4', SIDE);
const pitchAt = (square: number) => PITCHES[SIDE - 1 - Math.floor(square / SIDE)];
/** An echo comes after so many columns: between the beats, where there is room for it. */
const ECHO_COLUMNS = 1.5;
const ECHOES = 3;

/**
 * Lets the squares be heard and felt. The echo is a voice of its own: the same notes, later, softer and darker, which never push out
 * those that sound now.
 */
export function useMatrixSounds(
  game: OpenGame,
  { play, feel }: Pick<Tell, 'play' | 'feel'>,
  first: readonly number[],
  onLate: (seconds: number) => void,
) {
  const voice = useVoice(game, 'pulse');
  const echo = useVoice(game, 'pulse');
  const knobs = useRef([...first]);
  const beat = useRef(new Beat());

  const setTone = (stop: number) => {
    const dark = 1 - stop / STOPS;
    voice.current?.cover(0.75 * dark);
    echo.current?.cover(0.3 + 0.55 * dark);
  };
  const newest = useRef(setTone);
  useEffect(() => newest.current(knobs.current[TONE]), []);

  const ring = (square: number, loudness: number, after = 0) => {
    const pitch = pitchAt(square);
    voice.current?.ring(pitch, { loudness, after });
    const share = (0.62 * knobs.current[ECHO]) / STOPS;
    const apart = (ECHO_COLUMNS * roundSeconds(knobs.current[PACE])) / SIDE;
    for (let n = 1; n <= ECHOES && share ** n > 0.07; n++) {
      echo.current?.ring(pitch, { loudness: loudness * share ** n, after: after + n * apart });
    }
  };

  return (event: MatrixEvent) => {
    if (event.what === 'column') {
      const now = audio.awake() ? audio.context()?.currentTime : undefined;
      if (now === undefined) return;
      const { after, late } = beat.current.next(now, event.after, event.seconds);
      if (Math.abs(late) > 0.003) onLate(late);
      const loudness = 0.74 / Math.max(1, event.squares.length) ** 0.5;
      for (const square of event.squares) ring(square, loudness * (0.88 + 0.24 * Math.random()), after); // never twice the same
    }
    if (event.what === 'square') {
      if (event.every > 0) ring(event.at, 0.5);
      else play('toggle-off', { volume: 0.25 });
      feel(event.every === 1 ? 'light' : 'selection');
    }
    if (event.what === 'knob') {
      knobs.current[event.knob] = event.stop;
      if (event.knob === TONE) setTone(event.stop);
      play('tick', { volume: 0.35, rate: 0.8 + 0.05 * event.stop });
      feel('selection');
    }
    if (event.what === 'page') {
      play('select', { volume: 0.3 });
      feel('light');
    }
    if (event.what === 'closed') feel('success');
    if (event.what === 'answer') {
      ring(event.at, 0.55);
      feel('soft');
    }
    if (event.what === 'sleep') {
      voice.current?.ring(pitchAt(event.at) - 12, { loudness: 0.3 });
      play('toggle-off', { volume: 0.12 });
    }
    if (event.what === 'plate') {
      play('tap', { volume: 0.25, rate: 0.7 });
      feel('soft');
    }
  };
}
