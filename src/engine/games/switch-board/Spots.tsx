/*
 * Lays labelled, pressable spots over the wall, one for each switch and one for the window.
 * `dealWall` gives the switches, and a switch's index in that list is also its place in `on` and
 * its number as a spot.
 */
import { memo, useMemo } from 'react';
import { NumberedSpot, Spot } from '../../shared/stage/Spot';
import { type Scene, sceneOf } from './machines';
import { CELL, type Kind, SLATE, WINDOW } from './sheet';
import { dealWall, type Place } from './walls';

const NAMES: Record<Kind, string> = {
  lever: 'Lever',
  rocker: 'Rocker',
  slide: 'Slide',
  button: 'Button',
  knob: 'Knob',
  knife: 'Big knife switch',
};

const SCENES: Record<Scene, string> = {
  fan: 'Window with a fan and a pile of papers',
  train: 'Window with a toy train',
  moths: 'Window with a lamp and moths',
};

type SpotsProps = {
  place: Place;
  wall: number;
  /**
   * One character per switch in dealt order; anything but '1' reads as off.
   */
  on: string;
  disabled: boolean;
  onFlip: (index: number) => void;
  onKnock: () => void;
};

/** The wall as a list of switches, row by row. */
export const Spots = memo(function Spots({ place, wall, on, disabled, onFlip, onKnock }: SpotsProps) {
  // Compares `place` by identity: a new object with equal numbers deals again.
  const spots = useMemo(() => dealWall(wall, place.columns, place.rows), [wall, place]);
  const { x, y, across, down, unit } = place;
  // The window is placed from the cell of the knife switch, or of the first switch if there is
  // none, so the list must not be empty.
  const big = spots.find(({ kind }) => kind === 'knife') ?? spots[0];
  // A knife spot is three times as wide as the others, shifted by `SLATE.y` and given a height of
  // its own.
  const switches = spots.map(({ kind, column, row }, index) => (
    <NumberedSpot
      key={`${column} ${row}`}
      n={index}
      label={`${NAMES[kind]}, row ${row + 1}, column ${column + 1}, ${on[index] === '1' ? 'on' : 'off'}`}
      selected={on[index] === '1'}
      disabled={disabled}
      x={x + column * across}
      y={y + row * down + (kind === 'knife' ? SLATE.y * unit : 0)}
      width={(kind === 'knife' ? 3 : 1) * 0.9 * CELL * unit}
      height={kind === 'knife' ? SLATE.height * unit : undefined}
      onChoose={onFlip}
    />
  ));
  return (
    <>
      {switches}
      <Spot
        label={SCENES[sceneOf(wall)]}
        x={x + big.column * across}
        y={y + big.row * down + WINDOW.y * unit}
        width={WINDOW.width * unit}
        height={WINDOW.height * unit}
        onActivate={onKnock}
      />
    </>
  );
});
