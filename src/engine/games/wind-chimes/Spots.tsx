import { memo } from 'react';
import { Spot } from '../../shared/stage/Spot';
import { LEAF_DEEP, LENGTHS, MATTERS, RING } from './looks';
import type { Kept, Place } from './sim';

const NOTES = ['Low C', 'Low D', 'Low E', 'Low G', 'Low A', 'High C', 'High D', 'High E'];
const NUMBERS = ['first', 'second', 'third', 'fourth', 'fifth', 'sixth'];

type SpotsProps = Pick<Kept, 'steps' | 'matters'> & {
  place: Place;
  onBlow: (speed: number) => void;
  onFlick: (tube: number) => void;
  onTune: (tube: number) => void;
  onHang: () => void;
};

/** What hangs there, for screen readers and keyboards. */
export const Spots = memo(function Spots({ place: { x, y, scale }, steps, matters, onBlow, onFlick, onTune, onHang }: SpotsProps) {
  return (
    <>
      <Spot
        label="Blow a gust"
        x={x}
        y={y + LEAF_DEEP * scale + 60 * scale}
        width={80 * scale}
        height={120 * scale}
        onActivate={() => onBlow(1300)}
      />
      <Spot label="Breathe at them" x={x + 90 * scale} y={y + (LEAF_DEEP + 60) * scale} width={70 * scale} onActivate={() => onBlow(320)} />
      <Spot label="Hang up other tubes" x={x} y={y} width={240 * scale} height={50 * scale} onActivate={onHang} />
      {NUMBERS.map((number, at) => {
        const [left, long] = [x + RING.r * Math.cos((Math.PI / 3) * at + 0.175) * scale, LENGTHS[steps[at]]];
        return [
          <Spot
            key={number}
            label={`The ${number} tube, ${MATTERS[matters[at]]}, ${NOTES[steps[at]]}`}
            x={left}
            y={y + (RING.top + 0.4 * long) * scale}
            width={30 * scale}
            height={0.7 * long * scale}
            onActivate={() => onFlick(at)}
          />,
          <Spot
            key={`${number} end`}
            label={`Change the length of the ${number} tube`}
            x={left}
            y={y + (RING.top + 0.9 * long) * scale}
            width={30 * scale}
            onActivate={() => onTune(at)}
          />,
        ];
      })}
    </>
  );
});
