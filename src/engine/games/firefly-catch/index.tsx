/*
 * Shows one evening in the garden and decides which words and spots go with it. Stepping, drawing
 * and touching are handed to useToy, and its events come back through onEvent, which turns them
 * into sounds, words and counts. What may be done follows kept.jar: while it is open there is a
 * spot for each firefly not yet caught, when closed one for the lid, and from then on one to blink
 * at them all. Those spots change the evening through act, as a finger does through the hands.
 * After the last one is home, next keeps a fresh state and swaps the evening.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { space } from '@/kit/look/theme';
import type { OpenGame } from '../../open';
import { Spot } from '../../shared/stage/Spot';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Onward } from '../../shared/words/Onward';
import { Said } from '../../shared/words/Said';
import { freeEvening, paintEvening } from './art';
import { drawEvening } from './draw';
import { type EveningEvent, FIRST, type Kept } from './evening';
import { answerFly, busyOn, greetAll, leaveEvening, moveInEvening, nextEvening, openJar, placeEvening, touchEvening } from './hands';
import { JAR, LANTERN } from './looks';
import { kindsOf, newEvening, resting, stepEvening, tiredOn } from './sim';
import { EVENING_SOUNDS, useEveningSounds } from './sounds';
import { beginning, blinking, ending, heard, labelFor, lineFor } from './words';

/**
 * It stands outside the component, so useToy is given the same object on every render.
 */
const FIREFLY_CATCH = {
  sounds: EVENING_SOUNDS,
  first: FIRST,
  place: placeEvening,
  busy: busyOn,
  paint: paintEvening,
  free: freeEvening,
  make: newEvening,
  step: stepEvening,
  draw: drawEvening,
  hands: { down: touchEvening, move: moveInEvening, up: leaveEvening, resting },
};

/** Blink as a firefly does, and it comes into the jar. When all are in they beat like one heart; let go, they light the trees. */
export default function FireflyCatch(game: OpenGame) {
  const [line, setLine] = useState<string>();
  const [says, setSays] = useState('');
  /** How many have reached the trees since the lid was lifted; unknown if that was in another visit. */
  const [home, setHome] = useState<number>();
  // Uses answer, tell, kinds and newest from further down, which works as long as it runs after
  // those lines have; called earlier in the same render it would throw.
  const onEvent = (event: EveningEvent) => {
    answer(event);
    if (event.what === 'lift') {
      tell.complete();
      tell.count('fireflies caught', kinds.length);
      setHome(0);
    }
    // Counting from the value before keeps the number right when two come home between renders. An
    // unknown count starts from 0.
    if (event.what === 'home') setHome((before = 0) => before + 1);
    // Many events have no words of their own; then the line that stands is left alone.
    setLine((before) => lineFor(event, newest.current) ?? before);
    setSays((before) => heard(event) ?? before);
  };
  const { kept, newest, keep, place, act, tell, stage, surface } = useToy(game, FIREFLY_CATCH, onEvent);
  const answer = useEveningSounds(tell);
  const kinds = kindsOf(kept.evening, 3);
  // The tired one is the last of its evening. -1 matches no index, so without one every spot
  // speaks of blinking.
  const tired = tiredOn(kept.evening) ? kinds.length - 1 : -1;

  const next = () => {
    // Friends go along, the rest starts anew. The count in home may stay as it is: an open jar
    // already hides the way onward, and the next lift sets it to 0.
    const fresh: Kept = { evening: kept.evening + 1, friends: kept.friends, warm: false, caught: [], jar: 'open' };
    keep(fresh);
    setLine(undefined);
    act(nextEvening, newEvening(fresh, place));
  };
  // the trees are the reward: nothing is offered before the last one is home
  const allHome = kept.jar === 'empty' && (home === undefined || home >= kinds.length);
  // With three fireflies the line stays while home is 0 to 2, and at 3 the way onward takes its
  // place. The spots lie in a row around the middle: three are 56 apart, while nine in a window
  // 360 wide get 40 each, from -160 to 160.
  return (
    <Stage {...stage}>
      <Surface {...surface} accessibilityLabel={labelFor(kept)}>
        {kept.jar === 'open' &&
          kinds.map(
            (kind, n) =>
              !kept.caught[n] && (
                <Spot
                  // biome-ignore lint/suspicious/noArrayIndexKey: tonight's fireflies keep their order
                  key={n}
                  label={
                    tired === n ? 'A tired firefly sits in the grass. Carry it to the jar' : `A firefly blinks ${blinking(kind)}. Answer it`
                  }
                  x={place.x + (n - (kinds.length - 1) / 2) * Math.min(56, place.width / kinds.length)}
                  y={place.y - 500 * place.scale}
                  width={48}
                  onActivate={() => act(answerFly, n)}
                />
              ),
          )}
        {kept.jar === 'closed' && (
          <Spot
            label="Lift the lid"
            x={place.x + JAR.x * place.scale}
            y={place.y - (JAR.y + JAR.high) * place.scale}
            width={120}
            onActivate={() => act(openJar)}
          />
        )}
        {kept.jar !== 'open' && (
          <Spot
            label="Blink at them"
            x={place.x + LANTERN.x * place.scale}
            y={place.y - (LANTERN.y + 50) * place.scale}
            width={72}
            onActivate={() => act(greetAll)}
          />
        )}
      </Surface>
      {allHome ? (
        <Onward
          key={kept.evening}
          say={ending(kept)}
          label="Next evening"
          onPress={next}
          style={[styles.onward, { bottom: place.height - place.bottom + space.lg }]}
        />
      ) : (
        <Line>{line ?? beginning(kept)}</Line>
      )}
      <Said>{says}</Said>
    </Stage>
  );
}

/**
 * With box-none the strip itself takes no touch, only what is in it, so the garden around the
 * button can still be touched.
 */
const styles = StyleSheet.create({
  onward: { position: 'absolute', left: space.lg, right: space.lg, gap: space.sm, alignItems: 'center', pointerEvents: 'box-none' },
});
