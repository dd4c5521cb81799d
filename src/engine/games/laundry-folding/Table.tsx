/*
 * Shows one basket and joins its moving world to React. Fingers and accessibility actions change
 * the world through the functions of the sim, and the world answers with events. A 'changed' event
 * is copied into state for the spoken label and into a ref for the portrait; every event also goes
 * on to the owner. Once the art is there, the owner gets a function that draws the latest kept
 * state.
 */
import type { SkCanvas } from '@shopify/react-native-skia';
import { useCallback, useEffect, useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import { useArt } from '@/kit/canvas/scene';
import type { OpenGame } from '../../open';
import { useRestingScene } from '../../shared/rest/useRestingScene';
import { Surface } from '../../shared/stage/Surface';
import { Onward } from '../../shared/words/Onward';
import { freeLaundry, paintLaundry } from './art';
import { LOADS } from './pieces';
import type { Places } from './places';
import { drawLaundry } from './scene';
import { carryAway, help, leaveLaundry, moveLaundry, newsOf, resting, stepLaundry, touchLaundry } from './sim';
import { describe } from './words';
import { type Kept, type LaundryEvent, type News, newLaundry } from './world';

type TableProps = {
  game: OpenGame;
  places: Places;
  /** As it was left, or a full basket. */
  first: Kept;
  paused: boolean;
  onEvent: (event: LaundryEvent) => void;
  /** Called once it can be seen, with the way to draw it for a picture of the game. */
  onReady: (basket: number, portrait: (canvas: SkCanvas) => void) => void;
};

/** One basket, from the first piece to the cat on the pile. */
export function Table({ game, places, first, paused, onEvent, onReady }: TableProps) {
  const { dark, host } = game;
  const { basket, load } = first;
  const last = LOADS[load].length;
  // A ref, so that a portrait handed out earlier still reads the latest state when it is called,
  // without the effect running at each change.
  const newest = useRef(first);
  const [now, setNow] = useState<News>(() => newsOf(newLaundry(first, places, true)));
  // A basket can be opened when it is already done: with 12 pieces in the load, a kept piece of 12
  // shows the button at once, without an 'asleep' event.
  const [asleep, setAsleep] = useState(first.piece >= last);
  const art = useArt(
    useCallback(() => paintLaundry(places, { load, basket }, dark), [places, load, basket, dark]),
    freeLaundry,
  );
  const { act, picture, gesture } = useRestingScene(() => newLaundry(first, places, host.reduce_motion), stepLaundry, drawLaundry, HANDS, {
    art,
    paused,
    onEvent(event: LaundryEvent) {
      if (event.what === 'asleep') setAsleep(true);
      if (event.what === 'changed') {
        newest.current = event.kept;
        setNow(event);
      }
      onEvent(event);
    },
  });
  // The owner has to keep the identity of onReady: it sets state there, so a new function at each
  // render would run this effect again and again.
  useEffect(() => {
    if (art) onReady(basket, (canvas) => drawLaundry(canvas, newLaundry(newest.current, places, true), undefined, art));
  }, [art, basket, onReady, places]);

  return (
    <>
      <Surface
        gesture={gesture}
        picture={picture}
        accessible
        accessibilityRole="button"
        accessibilityLabel={describe(now)}
        accessibilityLiveRegion="polite"
        accessibilityActions={now.kept.piece >= last ? STROKING : now.kept.creases.length ? FOLDING : FOLDING.slice(0, 1)}
        onAccessibilityAction={({ nativeEvent }) => {
          act(help, nativeEvent.actionName === 'open' ? 'open' : 'fold');
        }}
      />
      {asleep && (
        <Onward
          label="Next basket"
          icon="arrow-right"
          onPress={() => {
            // The button goes first, so that a second press cannot carry the basket away again.
            setAsleep(false);
            act(carryAway);
          }}
          style={[styles.next, { top: places.cloth.y - 24 }]}
        />
      )}
    </>
  );
}

const FOLDING = [
  { name: 'activate', label: 'Do the next step' },
  { name: 'open', label: 'Open the last fold' },
];
const STROKING = [{ name: 'activate', label: 'Stroke the cat' }];

const HANDS = { down: touchLaundry, move: moveLaundry, up: leaveLaundry, resting };

const styles = StyleSheet.create({ next: { position: 'absolute', left: 0, right: 0, alignItems: 'center', pointerEvents: 'box-none' } });
