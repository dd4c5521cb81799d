import { handOf } from '../../shared/rival/rivals';
import { Spot } from '../../shared/stage/Spot';
import { describe, type Now } from './game';
import { columnX, knobAt, type Places } from './places';
import { COLUMNS, heightOf, ROWS } from './rules';

type SpotsProps = { now: Now; places: Places; onDrop: (column: number) => void; onPull: () => void; onClap: () => void };

/** The board as a list: a button for each column, which says what stands in it, and one for the bar. */
export function Spots({ now, places, onDrop, onPull, onClap }: SpotsProps) {
  const { board, pitch } = places;
  const high = board.height - 0.62 * pitch;
  const knob = knobAt(places, 0);
  return (
    <>
      {Array.from({ length: COLUMNS }, (_, column) => (
        <Spot
          // biome-ignore lint/suspicious/noArrayIndexKey: a column is its place
          key={column}
          label={describe(now.table.cells, column, now.seat)}
          x={columnX(places, column)}
          y={board.y + high / 2}
          width={pitch}
          height={high}
          disabled={now.over || now.thinks || heightOf(now.table.cells, column) === ROWS}
          onActivate={() => onDrop(column)}
        />
      ))}
      {now.over && now.seat.guest !== 'friend' && (
        <Spot
          label={`High five: ${handOf(now.seat.guest)}`}
          x={columnX(places, 3)}
          y={board.y - 0.5 * pitch}
          width={48}
          onActivate={onClap}
        />
      )}
      <Spot label="Pull the bar: all discs fall out, for a new game" {...knob} width={48} onActivate={onPull} />
    </>
  );
}
