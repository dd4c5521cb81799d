/*
 * Runs the screen of the carpet game and joins the simulation to saving, sound and words. One toy
 * object hands the painters, the step function and the touch handlers to useToy, which drives the
 * world; what happens there comes back as events through onEvent. An event may play a sound,
 * replace the save or change the line below the carpet. Once she sleeps, the lane spots give way
 * to the button for the next morning, which writes a new save, raises the day and lets a fresh
 * world be copied into the old one.
 */
import { useMemo, useRef, useState } from 'react';
import { readSave } from '../../inbox';
import type { OpenGame } from '../../open';
import { Spot } from '../../shared/stage/Spot';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { Leaving, useEntering, useLeaving } from '../../shared/stage/useRounds';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Onward } from '../../shared/words/Onward';
import { Said } from '../../shared/words/Said';
import { drawKeptVacuum, drawVacuum, freeVacuum, paintVacuum } from './art';
import { freeCarpet } from './carpet';
import { bringToy, leaveCarpet, moveCarpet, openCarpet, resting, runLane, stepCarpet, touchCarpet } from './sim';
import { useVacuumSounds, VACUUM_SOUNDS } from './sounds';
import { endingFor, inLane, lineFor, stateOf } from './words';
import { type CarpetEvent, dayOf, FIRST, HALF, laneX, type Place, placeCarpet, type World } from './world';

const endCarpet = ({ carpet }: World) => {
  'worklet';
  freeCarpet(carpet);
};

/** Each day has a room of its own to paint. */
const toyOf = (_day: number) => ({
  sounds: VACUUM_SOUNDS,
  first: FIRST,
  place: placeCarpet,
  // The middle of the carpet lies at y, so half its height, brought to screen size by scale, goes
  // to either side.
  busy: ({ y, scale }: Place) => ({ top: y - HALF.height * scale, bottom: y + HALF.height * scale }),
  paint: paintVacuum,
  free: freeVacuum,
  make: openCarpet,
  step: stepCarpet,
  draw: drawVacuum,
  drawKept: drawKeptVacuum,
  end: endCarpet,
  hands: { down: touchCarpet, move: moveCarpet, up: leaveCarpet, resting },
});

/** The next morning. */
function enter(world: World, next: World) {
  'worklet';
  // Must come before the copying: afterwards world holds the new carpet, and the old one can no
  // longer be reached through it.
  freeCarpet(world.carpet);
  // The world object stays the same and only its fields change, so whoever holds it sees the new
  // day. A field that next leaves out would keep yesterday's value.
  Object.assign(world, next);
}

const LANES = [0, 1, 2, 3];

/** A carpet that shows every lane, and whoever sleeps on it when it is done. In the morning there is her hair. */
export default function Vacuum(game: OpenGame) {
  const [day, setDay] = useState(() => {
    // FIRST supplies the day where the save has none; a day in the save wins.
    const { day: known } = { ...FIRST, ...readSave(game.inbox, game.name) };
    // A fraction, a negative number or a text counts as day 0.
    return Number.isInteger(known) && known > 0 ? known : 0;
  });
  const toy = useMemo(() => toyOf(day), [day]);
  const [line, setLine] = useState<string>();
  const [ending, setEnding] = useState<string>();
  // Kept in a ref, since remembering a hint need not render anything. It is not emptied in the
  // morning, so a hint stays told for as long as the component is mounted.
  const told = useRef(new Set<string>());
  const onEvent = (event: CarpetEvent) => {
    // answer, keep, tell and setStands are constants declared further down, so no event may arrive
    // before this render has passed them.
    answer(event);
    if (event.what === 'keep') keep(event.save, !event.seen);
    if (event.what === 'clean') {
      tell.complete();
      setLine(undefined);
      setEnding(endingFor(event));
    }
    if (event.what === 'asleep') setStands(true);
    const words = lineFor(event);
    // Words come once for each kind of event; only 'shy' and 'left' may repeat theirs.
    if (!words || (told.current.has(event.what) && event.what !== 'shy' && event.what !== 'left')) return;
    told.current.add(event.what);
    setLine(words);
  };
  const { kept, newest, keep, place, act, tell, stage, surface } = useToy(game, toy, onEvent);
  const answer = useVacuumSounds(game, tell);
  const asleep = kept.phase === 'asleep';
  // A game that is opened with her already asleep shows the button at once; otherwise the 'asleep'
  // event brings it.
  const [stands, setStands] = useState(asleep);
  const [before, takeLeave] = useLeaving(stage);

  useEntering(day, () => act(enter, openCarpet(newest.current, place)));
  const next = () =>
    takeLeave(() => {
      // Only the day, yesterday's lanes and her sleeping place pass over; all else starts from
      // FIRST. It is kept before the day changes, because entering opens the new world from
      // newest.current.
      keep({ ...FIRST, day: day + 1, before: newest.current.lanes, bed: newest.current.sleeps });
      setDay(day + 1);
      setStands(false);
      setLine(undefined);
      setEnding(undefined);
      tell.play('whoosh', { volume: 0.2 });
    });

  const { x, y, scale } = place;
  const crumbs = kept.crumbs;
  const { toy: hers } = dayOf(day);
  return (
    <Stage {...stage}>
      <Surface {...surface} accessibilityLabel={`Carpet, day ${day + 1}: ${stateOf(crumbs, asleep)}`}>
        {!asleep &&
          LANES.map((lane) => (
            <Spot
              key={lane}
              label={`Vacuum lane ${lane + 1} of 4: ${inLane(crumbs, lane)}`}
              x={x + laneX(lane) * scale}
              y={y}
              width={85 * scale}
              height={2 * HALF.height * scale}
              onActivate={() => act(runLane, lane)}
            />
          ))}
        {!asleep && hers && !kept.toy?.[2] && (
          <Spot
            label={hers === 'sock' ? 'Give the sock to the paw at the edge' : 'Roll the wool to the paw at the edge'}
            x={x}
            y={y}
            width={64}
            onActivate={() => act(bringToy)}
          />
        )}
      </Surface>
      {stands ? (
        <Onward key={day} say={ending} label="Next morning" icon="arrow-right" onPress={next} />
      ) : (
        <Line>{line ?? (day === 0 && !kept.lanes?.length ? 'Push, and draw back.' : undefined)}</Line>
      )}
      <Said>{ending ? `The carpet is clean. ${ending}` : ''}</Said>
      {before && <Leaving image={before} still />}
    </Stage>
  );
}
