import { View } from 'react-native';
import { NumberedSpot, Spot } from '../../shared/stage/Spot';
import { COLUMNS } from './looks';
import { columnOf, rowOf } from './rules';
import { afterwards, leftToDo, STONES } from './words';
import { type Garden, isEarth, isTied, type Kept, type Place, thrives } from './world';

type SpotsProps = {
  /** How it lies there, once all is still. */
  garden: Garden;
  place: Place;
  /** The stone that was chosen first, or -1. */
  from: number;
  full: boolean;
  gardens: Kept['gardens'];
  onStone: (cell: number) => void;
  onCan: () => void;
  onWeed: () => void;
};

function describe(garden: Garden, cell: number) {
  const { stones, plants } = garden;
  const stone = stones[cell];
  const earth = !isEarth(garden, cell) ? 'on a slab' : !plants[cell] ? 'bare earth' : thrives(garden, cell) ? 'planted' : 'planted, dry';
  return [stone && STONES[stone.kind], `row ${rowOf(cell) + 1}, column ${columnOf(cell) + 1}`, earth, isTied(garden, cell) && 'tied']
    .filter(Boolean)
    .join(', ');
}

/** The bed as a list, for screen readers and keyboards: choose a stone, then the neighbour with which it changes places. */
export function Spots({ garden, place, from, full, gardens, onStone, onCan, onWeed }: SpotsProps) {
  const { x, y, cell } = place;
  const says = full ? 'The garden is full' : `A bed with ${leftToDo(garden)}`;
  return (
    <>
      <View
        accessible
        role="img"
        accessibilityLabel={says}
        style={{ position: 'absolute', left: x, top: y - 30, width: COLUMNS * cell, height: 30, pointerEvents: 'none' }}
      />
      {gardens.length > 0 && (
        <View
          accessible
          role="img"
          accessibilityLabel={`The hive. The bees remember your last garden: ${afterwards(gardens[0])}`}
          style={{ position: 'absolute', left: place.hive.x - 30, top: place.hive.y - 50, width: 60, height: 50, pointerEvents: 'none' }}
        />
      )}
      {garden.dry && !full && <Spot label="Water the bed" x={place.can.x} y={place.can.y - 20} width={60} onActivate={onCan} />}
      {garden.weed.length > 0 && !full && <Spot label="Pull out the bindweed" x={x + 20} y={y - 20} width={40} onActivate={onWeed} />}
      {!full &&
        garden.stones.map((stone, n) =>
          stone ? (
            <NumberedSpot
              // biome-ignore lint/suspicious/noArrayIndexKey: places stay where they are
              key={n}
              n={n}
              label={describe(garden, n)}
              x={x + (columnOf(n) + 0.5) * cell}
              y={y + (rowOf(n) + 0.5) * cell}
              width={cell}
              selected={n === from}
              onChoose={onStone}
            />
          ) : null,
        )}
    </>
  );
}
