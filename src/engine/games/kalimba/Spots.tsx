import { memo } from 'react';
import { Spot } from '../../shared/stage/Spot';
import { BODY, BURNS, type Place, TINE, TINES, tineLength, tineX } from './layout';

type SpotsProps = { place: Place; called?: number; title: string; burnt: number; onPluck: (tine: number) => void; onReplay: () => void };

const NAMES = ['Low C', 'Low D', 'Low E', 'Low G', 'Low A', 'High C', 'High D', 'High E', 'High G'];

/** The tines for screen readers and keyboards, from the lowest to the highest. */
export const Spots = memo(function Spots({ place: { x, y, width }, called, title, burnt, onPluck, onReplay }: SpotsProps) {
  return (
    <>
      {NAMES.map((name, rank) => {
        const at = TINES.findIndex((tine) => tine.rank === rank);
        return (
          <Spot
            key={name}
            label={at === called ? `${name}, next in ${title}` : name}
            x={x + tineX(at) * width}
            y={y + (BODY.bridge + tineLength(at) / 2) * width}
            width={TINE.width * width}
            height={tineLength(at) * width}
            onActivate={() => onPluck(at)}
          />
        );
      })}
      {burnt > 0 && (
        <Spot
          label={`Play your last tune, ${burnt} notes`}
          x={x}
          y={y + BURNS.y * width}
          width={BURNS.width * width}
          height={0.16 * width}
          onActivate={onReplay}
        />
      )}
    </>
  );
});
