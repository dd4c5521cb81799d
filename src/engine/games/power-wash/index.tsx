/*
 * Shows one place to be washed and joins the simulation to the screen. Touches, spots and the
 * nozzle button change the world; its events come back through onEvent as sounds, words and
 * progress, while the kept state decides which spots are still open and which button or line is
 * shown. The round number picks the place, so a new round brings a new toy, layout and set of
 * lines. Moving on goes through takeLeave, whose callback saves the next round before it resets
 * what the screen remembers.
 */
import { useMemo, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { thingOf } from '../../finished';
import type { OpenGame } from '../../open';
import { freeWet } from '../../shared/jet/film';
import type { Room } from '../../shared/stage/room';
import { Spot } from '../../shared/stage/Spot';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { Leaving, useEntering, useLeaving, useRound } from '../../shared/stage/useRounds';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Onward } from '../../shared/words/Onward';
import { Said } from '../../shared/words/Said';
import { Tool } from '../../shared/words/Tool';
import { drawWash, freeWash, paintWash } from './art';
import { FOOT, layPlace, middleOf, PARTS, placeAt } from './places';
import {
  FIRST,
  type Kept,
  leaveWash,
  moveWash,
  newWorld,
  resting,
  step,
  touchWash,
  turnNozzle,
  type WashEvent,
  type World,
  washPart,
} from './sim';
import { useWashSounds, WASH_SOUNDS } from './sounds';

const ALL = Array.from({ length: PARTS }, (_, part) => part);

/**
 * Only busy and paint are bound to the round. make gets no round of its own and builds from what
 * is kept, so the kept round and this one have to agree.
 */
const toyOf = (round: number) => ({
  sounds: WASH_SOUNDS,
  first: FIRST,
  place: (room: Room) => room,
  // In a 412 by 915 window with top 60 and bottom 899 this is 74 to 807: the place is 703 high,
  // and FOOT adds 30 for the drain.
  busy(room: Room) {
    const { y, height } = layPlace(room, round);
    return { top: y, bottom: y + height + FOOT };
  },
  paint: (room: Room, looks: Parameters<typeof paintWash>[2]) => paintWash(round, room, looks),
  free: freeWash,
  make: (kept: Kept, room: Room, still: boolean) => newWorld(kept, { ...room, still }),
  step,
  draw: drawWash,
  rehearses: 0.2,
  end: freeWet as (world: World) => void,
  hands: HANDS,
});
const HANDS = { down: touchWash, move: moveWash, up: leaveWash, resting };

/** The next place takes the place of the last one. */
function enter(world: World, next: World) {
  'worklet';
  // Has to come first: once the fields are copied, world holds the next place's values and the old
  // ones can no longer be released through it.
  freeWet(world);
  // The object itself stays, so whoever holds it sees the new place. A field that next lacks would
  // keep its old value.
  Object.assign(world, next);
}

/** Eight places under moss and rust. Each part that a jet brings to light plays a note, and who comes in the end likes the tune. */
export default function PowerWash(game: OpenGame) {
  const [round, setRound] = useRound(game);
  const toy = useMemo(() => toyOf(round), [round]);
  const [says, setSays] = useState('');
  const counted = useRef<number>(undefined);
  // Names answer, tell and kind, which are declared further down, so it must not be called before
  // the render has got past them.
  const onEvent = (event: WashEvent) => {
    answer(event);
    if (event.what === 'stands') setStands(true);
    if (event.what === 'left') setSays('What sparkles is not clean yet.');
    if (event.what === 'nozzle') setSays(event.kept.wide ? 'Wide jet' : 'Narrow jet');
    if (event.what !== 'clean') return;
    // nth counts from 0: nth 2 says "3 of 8 parts clean", and nth 7 brings the closing line.
    setSays(event.nth + 1 === PARTS ? `All clean. ${kind.says}` : `${event.nth + 1} of ${PARTS} parts clean`);
    // A round is reported at its first clean part, not its last. The ref keeps the later parts
    // from reporting it again.
    if (counted.current === round) return;
    counted.current = round;
    tell.complete(thingOf('power-wash', round));
  };
  const { kept, newest, keep, place: room, act, tell, stage, surface } = useToy(game, toy, onEvent);
  const answer = useWashSounds(game, tell, round);
  // A place that was finished before opens with the way onward at once; otherwise the 'stands'
  // event brings it.
  const [stands, setStands] = useState(kept.order.length === PARTS);
  const [before, takeLeave] = useLeaving(stage);
  const kind = placeAt(round);
  const place = useMemo(() => layPlace(room, round), [room, round]);

  useEntering(round, () => act(enter, newWorld(newest.current, room)));
  const next = () =>
    takeLeave(() => {
      // Progress starts from FIRST again, but the chosen nozzle is carried along.
      keep({ ...FIRST, wide: kept.wide, round: round + 1 });
      setRound(round + 1);
      setStands(false);
      setSays('');
      tell.play('whoosh', { volume: 0.25 });
    });

  // Wiped dirt counts too, so the opening hint stays away even when no part is fully clean yet.
  const begun = kept.order.length > 0 || kept.dirt !== '';
  return (
    <Stage {...stage}>
      <Surface {...surface} accessibilityLabel={`Power wash, ${kind.name}. ${kept.order.length} of ${PARTS} parts clean.`}>
        {ALL.map((part) => {
          // Measured from the place's own corner, so place.x and place.y are added below to reach
          // the window.
          const { x, y, width, height } = middleOf(place, part);
          const clean = kept.order.includes(part);
          return (
            <Spot
              key={part}
              label={clean ? `Part ${part + 1}, clean` : `Wash part ${part + 1}`}
              x={place.x + x}
              y={place.y + y}
              width={width}
              height={height}
              disabled={clean}
              onActivate={() => act(washPart, part)}
            />
          );
        })}
      </Surface>
      {kept.order.length > 0 && kept.order.length < PARTS && (
        <View style={[styles.nozzle, { top: place.home.y - 24 }]}>
          <Tool
            icon={kept.wide ? 'arrow-collapse-horizontal' : 'arrow-expand-horizontal'}
            label={kept.wide ? 'Narrow jet' : 'Wide jet'}
            ink={game.dark ? '#F2DCC0' : '#4A2F1A'}
            onPress={() => act(turnNozzle)}
          />
        </View>
      )}
      {stands ? (
        <Onward key={round} say={kind.says} label="Next place" icon="arrow-right" onPress={next} />
      ) : (
        <Line>{begun ? undefined : kind.begins}</Line>
      )}
      <Said>{says}</Said>
      {before && <Leaving image={before} still={room.still} />}
    </Stage>
  );
}

const styles = StyleSheet.create({ nozzle: { position: 'absolute', left: 8 } });
