import { memo } from 'react';
import { NumberedSpot } from '../../shared/stage/Spot';
import { BARS, GAP, HOME, LEAN, type Place } from './layout';

type SpotsProps = {
  place: Place;
  /** The bar on which the ladybird sits, or -1. */
  seat: number;
  /** Which balls hop. There are none while roses grow. */
  hops: readonly boolean[];
  onBar: (at: number) => void;
  onBall: (at: number) => void;
};

export const BAR_NAMES = ['Lowest A', 'Low C', 'Low D', 'Low E', 'Middle G', 'Middle A', 'High C', 'High D'];

/** The bars for screen readers and keyboards, from the lowest up, and then the balls. */
export const Spots = memo(function Spots({ place: { x, y, scale }, seat, hops, onBar, onBall }: SpotsProps) {
  return (
    <>
      {BARS.map((bar, at) => (
        <NumberedSpot
          key={BAR_NAMES[at]}
          n={at}
          label={at === seat ? `${BAR_NAMES[at]}, with a ladybird` : BAR_NAMES[at]}
          x={x + scale * bar.x}
          y={y}
          width={scale * GAP}
          height={2 * scale * bar.long * LEAN}
          onChoose={onBar}
        />
      ))}
      {hops.map((hopping, at) => (
        <NumberedSpot
          key={HOME[at].x}
          n={at}
          label={hopping ? `Catch ball ${at + 1}` : `Throw ball ${at + 1}`}
          x={x + scale * HOME[at].x}
          y={y + scale * (HOME[at].y - 16)}
          width={scale * 50}
          onChoose={onBall}
        />
      ))}
    </>
  );
});
