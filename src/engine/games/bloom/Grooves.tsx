/*
 * Lays labelled targets over the drawn record, so that it can be played without a finger on the
 * picture. Place and counts come in as props, each target only calls back, and no state is kept
 * here. As memo compares props by identity, a new `place` object or a new callback makes it render
 * again.
 */
import { memo } from 'react';
import { Spot } from '../../shared/stage/Spot';
import { FLOWER, type Place, POST, RECORD } from './layout';
import { GROOVES, middleOf } from './sim';

type GroovesProps = {
  place: Place;
  /**
   * At 0 the targets for holding the record and for lifting the arm are absent.
   */
  sounding: number;
  petals: number;
  /**
   * Changes only the label: the same onHold is called to hold and to let go, so the caller has to
   * switch between the two.
   */
  held: boolean;
  /**
   * Counts from 0 at the rim, where the label says 1.
   */
  onTouch: (groove: number) => void;
  onFlower: () => void;
  onLift: () => void;
  onHold: () => void;
};

/** The record for screen readers and keyboards: its grooves from the lowest, at the rim, to the highest; and how the horn stands. */
export const Grooves = memo(function Grooves({
  place: { x, y, width },
  sounding,
  petals,
  held,
  onTouch,
  onFlower,
  onLift,
  onHold,
}: GroovesProps) {
  const notes = sounding === 1 ? '1 note goes round' : `${sounding} notes go round`;
  return (
    <>
      <Spot
        label={petals > 0 ? `Horn, ${petals} of 8 petals open, ${notes}` : 'Horn, closed'}
        x={x + FLOWER.x * width}
        y={y + FLOWER.y * width}
        width={FLOWER.reach * width}
        onActivate={onFlower}
      />
      {Array.from({ length: GROOVES }, (_, groove) => (
        <Spot
          key={middleOf(groove)}
          label={`Groove ${groove + 1} of ${GROOVES}${groove === 0 ? ', lowest' : groove === GROOVES - 1 ? ', highest' : ''}`}
          x={x - middleOf(groove) * width}
          y={y}
          width={((RECORD.outer - RECORD.inner) / GROOVES) * width}
          height={0.3 * width}
          onActivate={() => onTouch(groove)}
        />
      ))}
      {sounding > 0 && (
        <Spot label={held ? 'Let the record go' : 'Hold the record: slow and deep'} x={x} y={y} width={0.2 * width} onActivate={onHold} />
      )}
      {sounding > 0 && (
        <Spot
          label="Lift the arm: it goes quiet"
          x={x + POST.x * width}
          y={y + POST.y * width}
          width={2 * POST.reach * width}
          onActivate={onLift}
        />
      )}
    </>
  );
});
