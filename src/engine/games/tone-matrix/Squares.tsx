import { memo } from 'react';
import { Spot } from '../../shared/stage/Spot';
import { GRID, KNOBS, knobX, type Place, SCREEN, SIDE } from './layout';
import { EVERY, type Kept, STOPS } from './loops';

const ROWS = ['High E', 'High D', 'High C', 'Low A', 'Low G', 'Low E', 'Low D', 'Low C'];
const COLUMNS = [1, 2, 3, 4, 5, 6, 7, 8];
const KNOB_NAMES = ['Pace', 'Tone', 'Echo'];
const HEARD: Readonly<Record<number, string>> = { 0: 'dark', 1: 'lit', 2: 'every 2nd round', 3: 'every 3rd round', 5: 'every 5th round' };

type RowProps = { place: Place; row: number; states: string; onTap: (at: number) => void };

const Row = memo(function Row({ place: { x, y, width }, row, states, onTap }: RowProps) {
  return COLUMNS.map((column) => (
    <Spot
      key={column}
      label={`${ROWS[row]}, column ${column}, ${HEARD[EVERY[Number(states[column - 1])]]}`}
      selected={states[column - 1] !== '0'}
      x={x + (GRID.x + (column - 0.5) * GRID.pitch) * width}
      y={y + (GRID.y + (row + 0.5) * GRID.pitch) * width}
      width={GRID.pitch * width}
      onActivate={() => onTap(row * SIDE + column - 1)}
    />
  ));
});

type SquaresProps = Pick<Kept, 'loops' | 'at' | 'knobs'> & {
  place: Place;
  onTap: (at: number) => void;
  onKnob: (knob: number) => void;
  onPage: (way: 1 | -1) => void;
};

/** The plate for screen readers and keyboards: its knobs, the loops, and the squares from the highest row to the lowest. */
export const Squares = memo(function Squares({ place, loops, at, knobs, onTap, onKnob, onPage }: SquaresProps) {
  const { x, y, width } = place;
  const half = SCREEN.width / 2;
  return (
    <>
      {KNOB_NAMES.map((name, knob) => (
        <Spot
          key={name}
          label={`${name}, ${knobs[knob]} of ${STOPS}`}
          x={x + knobX(knob) * width}
          y={y + (KNOBS.y + 0.02) * width}
          width={KNOBS.apart * width}
          onActivate={() => onKnob(knob)}
        />
      ))}
      {([-1, 1] as const).map((way) => (
        <Spot
          key={way}
          label={`${way < 0 ? 'Previous' : 'Next'} loop, now ${at + 1} of ${loops.length}`}
          x={x + (SCREEN.x + half + (way * half) / 2) * width}
          y={y + (SCREEN.y + SCREEN.height / 2) * width}
          width={half * width}
          height={SCREEN.height * width}
          onActivate={() => onPage(way)}
        />
      ))}
      {ROWS.map((name, row) => (
        <Row key={name} place={place} row={row} states={loops[at].slice(row * SIDE, (row + 1) * SIDE)} onTap={onTap} />
      ))}
    </>
  );
});
