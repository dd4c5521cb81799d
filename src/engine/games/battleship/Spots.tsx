import { useCallback } from 'react';
import { counted } from '@/kit/numbers/counted';
import { NumberedSpot, Spot } from '../../shared/stage/Spot';
import { cellName, type Now, shipName } from './game';
import type { Places } from './room';
import { ALL, chartOf, DUCK, type Fleet, isFound, SIDE } from './rules';
import { FLEET, TILT } from './sheet';

type SpotsProps = { now: Now; plan: Fleet; places: Places; onTouch: (cell: number) => void; onHide: () => void; onPull: () => void };

/** What can be known of a cell next door. */
function isThere({ fleets, open }: Now['table'], cell: number) {
  const fleet = fleets[1];
  if (!fleet || !open[1][cell]) return 'foam';
  const here = chartOf(fleet)?.[cell] ?? -1;
  if (here < 0) return 'water';
  if (here === DUCK) return 'a duck';
  return isFound(fleet, open[1], here) ? `${shipName(here)}, found` : 'tin';
}

/** How your own tub stands. */
function ownTub({ fleets, open, floats }: Now['table']) {
  const fleet = fleets[0];
  if (!fleet) return '';
  const found = FLEET.flatMap((_, ship) => (isFound(fleet, open[0], ship) ? [shipName(ship)] : []));
  const hits = chartOf(fleet)?.filter((here, cell) => here >= 0 && here !== DUCK && open[0][cell]).length;
  return `Your tub: ${counted(floats[0].length, 'miss', 'misses')}, ${counted(hits ?? 0, 'hit', 'hits')}${found.length ? `, found: ${found.join(', ')}` : ''}`;
}

/** The large tub as a list of cells, row by row; then what else there is to do. */
export function Spots({ now, plan, places, onTouch, onHide, onPull }: SpotsProps) {
  const [large, small] = places.tubs;
  const { table, over, own } = now;
  const hiding = !table.fleets[0];
  const mine = hiding ? chartOf(plan) : undefined;
  const touch = useCallback((cell: number) => onTouch(cell), [onTouch]);
  const aside = { x: small.x + (SIDE / 2) * small.cell, y: small.y + (SIDE / 2) * TILT * small.cell, width: SIDE * small.cell };
  const labelOf = (cell: number) => {
    const here = mine?.[cell] ?? -1;
    const what = mine ? (here < 0 ? 'foam' : here === DUCK ? 'the duck' : `${shipName(here)}, ${FLEET[here]} long`) : isThere(table, cell);
    return `${cellName(cell)}: ${what}`;
  };
  return (
    <>
      {!over &&
        Array.from({ length: ALL }, (_, cell) => (
          <NumberedSpot
            // biome-ignore lint/suspicious/noArrayIndexKey: a cell is its place
            key={cell}
            n={cell}
            label={labelOf(cell)}
            x={large.x + ((cell % SIDE) + 0.5) * large.cell}
            y={large.y + (Math.floor(cell / SIDE) + 0.5) * TILT * large.cell}
            width={large.cell}
            height={TILT * large.cell}
            onChoose={touch}
          />
        ))}
      {hiding && <Spot label="The ships are hidden: begin" {...aside} onActivate={onHide} />}
      {!hiding && !over && <Spot label={ownTub(table)} {...aside} disabled onActivate={() => {}} />}
      {over && !own.pulled && (
        <Spot
          label="Pull the plug"
          x={large.x + (SIDE / 2) * large.cell}
          y={large.y + 0.47 * SIDE * TILT * large.cell}
          width={2 * large.cell}
          onActivate={onPull}
        />
      )}
    </>
  );
}
