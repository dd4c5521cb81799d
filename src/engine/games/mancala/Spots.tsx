import { useCallback } from 'react';
import type { Place } from '../../shared/boards/carry';
import { HOLLOWS } from '../../shared/boards/grids';
import { type Places, screenX, screenY, sizeAt } from '../../shared/boards/table';
import { NumberedSpot } from '../../shared/stage/Spot';
import { storeOf } from './board';
import { nameOf, type Table, wayFrom } from './game';

type SpotsProps = { table: Table; places: Places; onTouch: (place: Place) => void };

/** What lies there, and where the last one of it would fall. */
function describe(table: Table, hollow: number) {
  const { counts, turn } = table;
  const count = counts[hollow];
  const name = nameOf(hollow);
  const seeds = `${name[0].toUpperCase()}${name.slice(1)}: ${count ? (count === 1 ? '1 seed' : `${count} seeds`) : 'empty'}`;
  if (!count || turn === undefined || hollow === storeOf(turn) || Math.floor(hollow / 7) !== turn) return seeds;
  const falls = wayFrom(table, hollow);
  return `${seeds}, ends in ${nameOf(falls[falls.length - 1])}`;
}

/** The hollows as a list, in the order in which one sows. One is pressed to sow it. */
export function Spots({ table, places, onTouch }: SpotsProps) {
  const touch = useCallback((hollow: number) => onTouch({ x: HOLLOWS[hollow].x, z: HOLLOWS[hollow].y }), [onTouch]);
  return HOLLOWS.map(({ x, y, long, r }, hollow) => {
    const size = places.unit * sizeAt(places, y);
    return (
      <NumberedSpot
        // biome-ignore lint/suspicious/noArrayIndexKey: a hollow is its place
        key={hollow}
        n={hollow}
        label={describe(table, hollow)}
        x={screenX(places, x, y)}
        y={screenY(places, y)}
        width={2 * (long + r) * size}
        height={0.9 * size}
        onChoose={touch}
      />
    );
  });
}
