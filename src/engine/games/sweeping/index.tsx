import { useMemo, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { space } from '@/kit/look/theme';
import { readSave } from '../../inbox';
import type { OpenGame } from '../../open';
import { Spot } from '../../shared/stage/Spot';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { enterRound, Leaving, useEntering, useLeaving } from '../../shared/stage/useRounds';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Onward } from '../../shared/words/Onward';
import { Said } from '../../shared/words/Said';
import { drawSweeping, freeSweeping, paintSweeping } from './art';
import { FLOORS } from './floors';
import { BIN } from './looks';
import { emptyPan, leaveFloor, moveFloor, resting, stepFloor, sweepLine, sweepThird, touchFloor } from './sim';
import { SWEEPING_SOUNDS, useSweepingSounds } from './sounds';
import { endingFor, FLOOR_NAMES, lineFor, stateOf } from './words';
import { BIN_AT, dustIn, FIRST, type FloorEvent, HALF, leftIn, openFloor, type Place, phaseOf, placeFloor } from './world';

const HANDS = { down: touchFloor, move: moveFloor, up: leaveFloor, resting };

/** Each floor has a room of its own to paint. */
const toyOf = (_floor: number) => ({
  sounds: SWEEPING_SOUNDS,
  first: FIRST,
  place: placeFloor,
  // the pan stands at the lower edge, so words hang on the wall
  busy: ({ y, scale }: Place) => ({ top: y - HALF.height * scale, bottom: y + HALF.height * scale }),
  paint: paintSweeping,
  free: freeSweeping,
  make: openFloor,
  step: stepFloor,
  draw: drawSweeping,
  hands: HANDS,
});

const THIRDS = ['left', 'middle', 'right'];

/** A floor, a broom, a pan, and the line of dust that always stays; whoever lives behind the skirting finds a use for the last grain. */
export default function Sweeping(game: OpenGame) {
  const [floor, setFloor] = useState(() => {
    const { floor: known } = { ...FIRST, ...readSave(game.inbox, game.name) };
    return Number.isInteger(known) && known > 0 ? known : 0;
  });
  const toy = useMemo(() => toyOf(floor), [floor]);
  const [line, setLine] = useState<string>();
  const told = useRef(new Set<string>());
  const onEvent = (event: FloorEvent) => {
    answer(event);
    const { what } = event;
    if (what === 'keep') keep(event.save, !event.seen);
    if (what === 'emptied') {
      tell.complete();
      setLine(undefined);
    }
    if (what === 'fetched') setStands(true);
    const words = lineFor(event);
    if (!words || (told.current.has(what) && what !== 'left' && what !== 'clean')) return;
    told.current.add(what);
    setLine(words);
  };
  const { kept, newest, keep, place, act, tell, stage, surface } = useToy(game, toy, onEvent);
  const kind = floor % FLOOR_NAMES.length;
  const answer = useSweepingSounds(game, tell, FLOORS[kind].laid === 'planks' || FLOORS[kind].laid === 'parquet');
  const phase = phaseOf(kept);
  const [stands, setStands] = useState(phase === 'done');
  const [before, takeLeave] = useLeaving(stage);

  useEntering(floor, () => act(enterRound, openFloor(newest.current, place)));
  const next = () =>
    takeLeave(() => {
      keep({ ...FIRST, floor: floor + 1 });
      setFloor(floor + 1);
      setStands(false);
      setLine(undefined);
      tell.play('whoosh', { volume: 0.25 });
    });

  const { x, y, scale } = place;
  const wide = (2 * HALF.width * scale) / 3;
  const left = leftIn(kept);
  return (
    <Stage {...stage}>
      <Surface {...surface} accessibilityLabel={`${FLOOR_NAMES[kind]} floor: ${stateOf(kept)}`}>
        {phase === 'sweeping' &&
          left > 0 &&
          THIRDS.map((name, third) => (
            <Spot
              key={name}
              label={`Sweep the ${name} third`}
              x={x + (third - 1) * wide}
              y={y}
              width={wide}
              height={HALF.height * scale}
              onActivate={() => act(sweepThird, third)}
            />
          ))}
        {phase === 'sweeping' && left === 0 && dustIn(kept) && (
          <Spot label="Draw the pan back and sweep the line of dust" x={x} y={y} width={2 * wide} onActivate={() => act(sweepLine)} />
        )}
        {phase === 'full' && <Spot label="Empty the pan into the bin" x={x} y={y} width={2 * wide} onActivate={() => act(emptyPan)} />}
      </Surface>
      {stands ? (
        <Onward
          key={floor}
          say={endingFor(floor)}
          label="Next floor"
          icon="arrow-right"
          onPress={next}
          style={[styles.onward, { top: y - 40 * scale }]}
        />
      ) : (
        <View style={[styles.words, { width: x + (BIN_AT.x + BIN.x + 10) * scale }]}>
          <Line>{line ?? (floor === 0 && kept.grains === '' ? 'Sweep it into the pan.' : undefined)}</Line>
        </View>
      )}
      <Said>{phase === 'done' ? 'The floor shines. A mouse comes for the last grain.' : ''}</Said>
      {before && <Leaving image={before} still={place.still} />}
    </Stage>
  );
}

const styles = StyleSheet.create({
  // beside the bin
  words: { position: 'absolute', top: 0, bottom: 0, left: 0, pointerEvents: 'none' },
  // on the empty floor, once the work is done
  onward: {
    position: 'absolute',
    left: space.lg,
    right: space.lg,
    gap: space.sm,
    alignItems: 'center',
    pointerEvents: 'box-none',
  },
});
