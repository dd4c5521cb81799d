/*
 * Joins the running garden to the screen and to what is kept. `useToy` gets the functions that
 * make, step and draw the garden, and hands back the kept state and `act`, through which buttons
 * and spoken actions reach the garden. News comes the other way as events, which make sounds,
 * change the line and save the meadow. The bouquet in hand lives both in the kept state and in the
 * garden, so whoever changes it has to change both.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { space } from '@/kit/look/theme';
import { dayKey } from '@/kit/time/days';
import type { OpenGame } from '../../open';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import { SHARED_WIDTH, Shared } from '../../shared/strokes/Shared';
import { Shelf } from '../../shared/strokes/Shelf';
import { begin, isShelfFull, remove, workOn } from '../../shared/strokes/works';
import { Line } from '../../shared/words/Line';
import { Onward } from '../../shared/words/Onward';
import { Said } from '../../shared/words/Said';
import { Tool } from '../../shared/words/Tool';
import { freeGarden, paintGarden } from './art';
import { dreamOfBee, sendBee, wake } from './bee';
import { clearGarden, drawGarden } from './draw';
import { leaveGarden, moveInGarden, pickLast, sowBlindly, takeInHand, touchGarden } from './hands';
import { BARE, type Grown, readFlower, readGarden } from './kept';
import type { GardenEvent, Place } from './meadow';
import { moleComes, tickleMole } from './mole';
import { bouquetPicture } from './pictures';
import { busyOn, placeGarden } from './place';
import { resting, stepGarden } from './sim';
import { GARDEN_SOUNDS, useGardenSounds } from './sounds';
import { beginning, deedsFor, ending, heard, labelFor, lineFor, PARTY } from './words';

/** A bouquet is the flowers in it; the one at `open` is in one's hand. */
type Bouquet = { flowers: number[][] };
/**
 * `day` is the key of the day of the last saving, empty before the first. `open` is a place in
 * `works`, and `grown.picked` holds the same flowers as the bouquet there.
 */
type Kept = { grown: Grown; day: string; works: Bouquet[]; open: number };

/** A meadow goes on overnight: she was out, with or without somebody who led her. */
function gardenOf({ grown, day }: Kept, place: Place) {
  // Fields that the kept meadow lacks come from `BARE`.
  const garden = readGarden({ ...BARE, ...grown }, place);
  // A garden that was just read has no bee, so one kept at dusk needs a new one.
  if (garden.phase === 'dusk') sendBee(garden);
  // Goes on overnight only if it was saved on another day and has two flowers or more; a first
  // start has no day and stays as it is.
  if (!day || day === dayKey() || garden.flowers.length < 2) return garden;
  // Only a meadow left by day needs this before waking; one left at dusk or at night goes straight
  // on to the morning.
  if (garden.phase === 'day') dreamOfBee(garden);
  wake(garden);
  moleComes(garden);
  return garden;
}

/**
 * Stands outside the component, so every render hands over the same object.
 */
const FLOWER_GARDEN = {
  sounds: GARDEN_SOUNDS,
  first: { grown: BARE, day: '', works: [{ flowers: [] }], open: 0 } as Kept,
  place: placeGarden,
  busy: busyOn,
  paint: paintGarden,
  free: freeGarden,
  make: gardenOf,
  step: stepGarden,
  draw: drawGarden,
  rehearses: 3.2,
  end: clearGarden,
  hands: { down: touchGarden, move: moveInGarden, up: leaveGarden, resting },
};

/**
 * The keys are the names of the spoken actions; a name that is not among them sows.
 */
const DOES = { activate: sowBlindly, pick: pickLast, tickle: tickleMole };

/** Stems follow the finger, and where it lets go they flower. In the evening a bee joins two and two; in the morning their children stand there. */
export default function FlowerGarden(game: OpenGame) {
  // While this is undefined, the line shown is `beginning(grown)`.
  const [line, setLine] = useState<string>();
  const [says, setSays] = useState('');
  const [shelf, setShelf] = useState(false);
  const [shared, setShared] = useState<string>();
  // Uses constants that are declared further down, so it must not run before `useGardenSounds` has
  // returned.
  const onEvent = (event: GardenEvent) => {
    answer(event);
    // Saves the meadow under today's key and puts its picked flowers into the open bouquet. It
    // reads `newest.current`, since `kept` belongs to the render in which this function was made.
    if (event.what === 'grown') keep({ grown: event.grown, day: dayKey(), ...workOn(newest.current, { flowers: event.grown.picked }) });
    if (event.what === 'home') tell.complete();
    // An event without words of its own leaves the earlier line standing.
    setLine((before) => lineFor(event) ?? before);
    setSays((before) => heard(event) ?? before);
  };
  const { kept, newest, keep, place, art, act, tell, stage, surface } = useToy(game, FLOWER_GARDEN, onEvent);
  // Needs `tell` from `useToy`, which in turn needs `onEvent`; that is why `onEvent` comes first
  // and reaches `answer` only when it is called.
  const answer = useGardenSounds(game, tell);
  const { grown } = kept;

  // Drops the old line, so that the new day opens with its own beginning, then wakes the garden
  // before the mole comes, as `gardenOf` does.
  const morning = () => {
    setLine(undefined);
    act(wake);
    act(moleComes);
  };
  /** Takes another bouquet into one's hand. */
  const show = (next: Pick<Kept, 'works' | 'open'>) => {
    const { flowers } = next.works[next.open];
    // Saved at once, with the flowers of the new bouquet as the picked ones.
    keep({ ...next, grown: { ...newest.current.grown, picked: flowers } });
    // The running garden has to follow: if it still held the old bouquet, the next `grown` event
    // would write that over the one just opened. Numbers that are no flower are left out.
    act(
      takeInHand,
      flowers.flatMap((numbers) => readFlower(numbers) ?? []),
    );
  };
  // Light on a dark screen, and also from dusk on, when the meadow itself is dark.
  const ink = game.dark || grown.phase !== 'day' ? '#E4F6E0' : '#17442A';
  // One flower in any bouquet is enough, even if the open one is empty.
  const hasBouquet = kept.works.some(({ flowers }) => flowers.length);
  return (
    // heads are painted on the graphics card, one after another: no picture of them can be taken beside the game
    <Stage {...stage} portrait={undefined}>
      {shared && <Shared picture={shared} title="Flower Garden" tall={1.2} onDone={() => setShared(undefined)} />}
      <Surface
        {...surface}
        accessible
        accessibilityRole="image"
        accessibilityLabel={labelFor(grown)}
        accessibilityActions={deedsFor(grown)}
        onAccessibilityAction={({ nativeEvent }) => act(DOES[nativeEvent.actionName as keyof typeof DOES] ?? sowBlindly)}
      />
      {grown.phase === 'night' ? (
        <Onward
          key={grown.mornings}
          say={ending(grown)}
          label="Let it be morning"
          onPress={morning}
          style={[styles.onward, { bottom: place.height - place.bottom + space.sm }]}
        />
      ) : (
        <Line>{line ?? beginning(grown)}</Line>
      )}
      <View style={[styles.tools, { bottom: place.height - place.bottom + 4 }]}>
        <View>
          {grown.phase === 'day' && grown.flowers.length >= PARTY && (
            <Tool icon="weather-night" label="Evening" ink={ink} onPress={() => act(sendBee)} />
          )}
        </View>
        <View>
          {hasBouquet && grown.phase === 'day' && (
            <Tool icon="view-grid-outline" label="Bouquets" ink={ink} onPress={() => setShelf(true)} />
          )}
        </View>
      </View>
      <Said>{says}</Said>
      <Shelf
        visible={shelf}
        shelf={kept}
        thing="bouquet"
        shape={1 / 1.2}
        picture={({ flowers }) => (art ? bouquetPicture(flowers, art) : '')}
        onTake={(open) => show({ works: kept.works, open })}
        onBegin={() => !isShelfFull(kept) && show(begin(kept, { flowers: [] }))}
        onRemove={() => show(remove(kept, { flowers: [] }))}
        onShare={() => art && setShared(bouquetPicture(grown.picked, art, SHARED_WIDTH / 4))}
        onClose={() => setShelf(false)}
      />
    </Stage>
  );
}

/**
 * With `box-none` the rows themselves take no touches, only the buttons in them do, so a finger
 * between two buttons still reaches the meadow.
 */
const styles = StyleSheet.create({
  onward: { position: 'absolute', left: space.lg, right: space.lg, gap: space.sm, alignItems: 'center', pointerEvents: 'box-none' },
  tools: { position: 'absolute', left: 0, right: 0, flexDirection: 'row', justifyContent: 'space-between', pointerEvents: 'box-none' },
});
