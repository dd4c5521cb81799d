import { memo } from 'react';
import { Spot } from '../../shared/stage/Spot';
import { edgeOf, FIELDS, NOTES, type Place } from './layout';

type SpotsProps = { place: Place; onPlay: (at: number, high: boolean) => void };

/** "D3" is read as "Low D". */
export const nameOf = (at: number) => `${at < 2 ? 'Low' : at < 7 ? 'Middle' : 'High'} ${NOTES[at][0]}`;

/** The fields and their edges for screen readers and keyboards, from the lowest note up. */
export const Spots = memo(function Spots({ place: { x, y, r }, onPlay }: SpotsProps) {
  return FIELDS.flatMap((field, at) =>
    [false, true].map((high) => {
      const place = high ? edgeOf(at) : field;
      const size = (high ? 0.5 : 1.4) * field.r * r;
      return (
        <Spot
          key={`${NOTES[at]}${high}`}
          label={high ? `Edge of ${nameOf(at)}` : nameOf(at)}
          x={x + place.x * r}
          y={y + place.y * r}
          width={size}
          onActivate={() => onPlay(at, high)}
        />
      );
    }),
  );
});
