import { memo } from 'react';
import { Spot } from '../../shared/stage/Spot';
import { BLACK, KEYS, WHITE } from './looks';
import type { Octave, Place } from './sim';

export const NAMES = ['C', 'C sharp', 'D', 'D sharp', 'E', 'F', 'F sharp', 'G', 'G sharp', 'A', 'A sharp', 'B', 'High C'];
const FELT = {
  '-1': 'Felt lies at the left, the keys are low',
  '0': 'Felt lies over the keys',
  '1': 'Felt lies at the right, the keys are high',
};

type SpotsProps = {
  place: Place;
  octave: Octave;
  /** The keys that the felt leaves free. */
  free: readonly number[];
  called?: number;
  onPlay: (key: number) => void;
  onFelt: (to: Octave) => void;
};

/** The keys for screen readers and keyboards, and the felt above them. */
export const Spots = memo(function Spots({ place: { x, y, scale }, octave, free, called, onPlay, onFelt }: SpotsProps) {
  return (
    <>
      <Spot
        label={`${FELT[octave]}. Pull it`}
        x={x}
        y={y + 24 * scale}
        width={380 * scale}
        height={44 * scale}
        onActivate={() => onFelt(octave === 0 ? 1 : octave === 1 ? -1 : 0)}
      />
      {free.map((key) => (
        <Spot
          key={key}
          label={key === called ? `${NAMES[key]}, next in the tune` : NAMES[key]}
          x={x + KEYS[key].x * scale}
          y={y + (KEYS[key].black ? 72 : 128) * scale}
          width={(KEYS[key].black ? BLACK.width : WHITE.width) * scale}
          height={44 * scale}
          onActivate={() => onPlay(key)}
        />
      ))}
    </>
  );
});
