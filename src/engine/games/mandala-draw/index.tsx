/*
 * Joins a clay disc, stepped and drawn through worklets, with the kept list of its steps and the
 * React controls around it. Touches change the disc, and its events come back to the callback
 * given to `useToy`, which passes them on to the sounds, to the play that records steps, and to
 * some React state. The play answers with a picture and the marks not yet in it, which `act` lays
 * on the disc. Disc and play each hold the chosen colour and copies, so a choice has to reach
 * both.
 */
import type { SkCanvas } from '@shopify/react-native-skia';
import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { PixelRatio, StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { T } from '@/kit/controls/T';
import { Tap } from '@/kit/controls/Tap';
import { fadeIn } from '@/kit/look/motion';
import type { OpenGame } from '../../open';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import { toAddress } from '../../shared/strokes/address';
import { Palette } from '../../shared/strokes/Palette';
import { SHARED_WIDTH, Shared } from '../../shared/strokes/Shared';
import { Shelf } from '../../shared/strokes/Shelf';
import { usePen } from '../../shared/strokes/usePen';
import { useVoice } from '../../shared/voice/useVoice';
import { Line } from '../../shared/words/Line';
import { Tool } from '../../shared/words/Tool';
import { drawMandala, freeArt, paintArt } from './art';
import { type Disc, lay, letGo, makeAt, newDisc } from './disc';
import { newDiscSheet, paintWork } from './pictures';
import { placesIn, TOOLS } from './places';
import { type Kept, marksOf, NEW, newPlay, type Work } from './play';
import { dropTouch, leaveDisc, moveDisc, resting, stepBack, stepDisc, touchDisc } from './sim';
import { answer, DISC_SOUNDS } from './sounds';
import { play as playDisc } from './turning';
import { describe, hintFor } from './words';

/**
 * A tap takes the next one and wraps round: 12 is at 1, so 24 follows, and after 24 comes 6. A
 * count that is not listed gives -1, and so 6.
 */
const COPIES = [6, 12, 24];

/**
 * Outside the component, so that each render hands `useToy` the same object.
 */
const DISC = {
  sounds: DISC_SOUNDS,
  first: NEW,
  place: placesIn,
  paint: paintArt,
  free: freeArt,
  // Makes an empty disc at rest, for the toy and for the portrait alike; the marks come later,
  // with `lay`.
  make: ({ colour, copies }: Kept, place: ReturnType<typeof placesIn>, still: boolean) => newDisc({ ...place, still, colour, copies }),
  step: stepDisc,
  draw: drawMandala,
  end: letGo,
  hands: { down: touchDisc, move: moveDisc, up: leaveDisc, resting },
};

/** A disc of clay: one line becomes twelve, and when it turns, a needle plays what was drawn. */
export default function MandalaDraw(game: OpenGame) {
  const metal = useVoice(game, 'kalimba');
  const strings = useVoice(game, 'harp');
  // Empty until the effect below has run, hence the `?.` wherever it is used.
  const play = useRef<ReturnType<typeof newPlay>>(undefined);
  const [stands, setStands] = useState(false);
  const [turning, setTurning] = useState(false);
  /** Until the work has so many steps, it is said how a bead is moved. */
  const [slipped, setSlipped] = useState(0);
  // `work` is the one of the last render: while a new mark is being heard, its length does not
  // count that mark yet.
  const { kept, keep, newest, place, art, act, change, world, tell, stage, surface } = useToy(game, DISC, (event) => {
    answer(event, { ...tell, metal: metal.current, strings: strings.current }, work.length);
    play.current?.hear(event);
    if (event.what === 'stands') setStands(true);
    if (event.what === 'pushed' || event.what === 'rested') setTurning(event.what === 'pushed');
    if (event.what === 'round' && work.length > 0) tell.complete();
    // The first slip sets the goal and later ones leave it: at 3 steps it becomes 5, and a slip at
    // 4 keeps 5. It is at least 2, so `||` never takes a goal for none.
    if (event.what === 'slipped') setSlipped((before) => before || work.length + 2);
  });
  // As it was on opening. The first push sets `heard` at once, and the hint about turning would
  // vanish with it if it read `kept`.
  const [first] = useState(kept);
  const work = kept.works[kept.open];
  const label = useMemo(() => describe(work), [work]);
  const gesture = usePen(surface.gesture, world);

  const { dark } = game;
  const { play: sound, feel } = tell;
  // Starts from `newest` and not from `kept`, or each saved step would build the sheet anew. Its
  // pixels stop at two per point: a radius of 180 at a ratio of 3 gives 360, and so two halves of
  // 720.
  useEffect(() => {
    const playing = newPlay(newest.current, {
      sheet: newDiscSheet(place.radius * Math.min(2, PixelRatio.get()), dark),
      onLay: (laid) => act(lay, laid),
      onKeep: keep,
      // The touch is dropped so that the finger resting on the ring does not go on to leave a
      // bead.
      onTint() {
        act(dropTouch);
        sound('squish', { volume: 0.3, rate: 1.3 });
        feel('soft');
      },
    });
    // Set before `open`, which already lays marks on the disc, so that events that follow find it.
    play.current = playing;
    playing.open();
    return playing.stop;
  }, [newest, place, dark, act, keep, sound, feel]);

  // The play saves the choice and tints with it; the disc gives it to the next line.
  const choose = useCallback(
    (next: Chosen) => {
      play.current?.choose(next);
      change(take, next);
    },
    [change],
  );
  const chooseColour = useCallback((colour: number) => choose({ colour }), [choose]); // always the same, so that no line draws the palette anew

  const [shelf, setShelf] = useState(false);
  const [shared, setShared] = useState<string>();
  const ink = dark ? '#E6E4F6' : '#26315A';
  // Draws a disc of its own, so the one in play is left as it is. `letGo` frees its picture and
  // bodies, and so has to come after the drawing.
  const portrait = (canvas: SkCanvas) => {
    const disc = art && play.current?.still(DISC.make(newest.current, place, game.host.reduce_motion));
    if (!disc) return;
    drawMandala(canvas, disc, undefined, art);
    letGo(disc);
  };
  return (
    <Stage
      {...stage}
      ready={stands}
      portrait={kept.half ? undefined : portrait} // it takes longer than a frame, and no line waits for it
    >
      {shared && <Shared picture={shared} title="Mandala" onDone={() => setShared(undefined)} />}
      <Surface
        {...surface}
        gesture={gesture}
        accessible
        accessibilityRole="image"
        accessibilityLabel={label}
        accessibilityLiveRegion="polite"
        accessibilityActions={MAKING}
        onAccessibilityAction={({ nativeEvent: { actionName } }) =>
          actionName === 'colour' ? play.current?.tint() : act(makeAt, actionName === 'bead', work.length)
        }
      />
      <View style={[styles.below, { top: place.colours }]} pointerEvents="box-none">
        <Palette chosen={kept.colour} ink={ink} height={place.row} onChoose={chooseColour} />
        {(work.length > 0 || kept.works.length > 1 || kept.half !== '') && (
          <Animated.View entering={fadeIn(400)} style={styles.tools} pointerEvents="box-none">
            <Tap
              accessibilityRole="button"
              accessibilityLabel={`${kept.copies} copies of each line`}
              onPress={() => choose({ copies: COPIES[(COPIES.indexOf(kept.copies) + 1) % COPIES.length] })}
              style={styles.copies}
            >
              <T variant="bodyStrong" color={ink}>{`×${kept.copies}`}</T>
            </Tap>
            <Tool icon="undo" label="Undo" ink={ink} disabled={work.length === 0 && !kept.half} onPress={() => act(stepBack)} />
            <Tool icon={turning ? 'stop' : 'rotate-right'} label={turning ? 'Stop' : 'Turn'} ink={ink} onPress={() => act(playDisc)} />
            <Tool icon="view-grid-outline" label="Discs" ink={ink} onPress={() => setShelf(true)} />
          </Animated.View>
        )}
      </View>
      <Line game={{ bottom: place.words }}>{hintFor(kept, { slipped, turning: turning && !first.heard })}</Line>
      <Shelf
        visible={shelf}
        shelf={kept}
        thing="disc"
        picture={small}
        onTake={(open) => play.current?.takeDown(open)}
        onBegin={() => play.current?.begin()}
        onRemove={() => play.current?.remove()}
        onShare={() => setShared(address(work, SHARED_WIDTH))}
        onClose={() => setShelf(false)}
      />
    </Stage>
  );
}

/**
 * `colour` goes to the play, the others to `makeAt`, where whatever is not `bead` makes petals.
 */
const MAKING = [
  { name: 'activate', label: 'Add a ring of petals' },
  { name: 'bead', label: 'Add a ring of beads' },
  { name: 'colour', label: 'Give the newest ring the chosen colour' },
];

type Chosen = Partial<Pick<Kept, 'colour' | 'copies'>>;

/**
 * Writes just the fields that were chosen. Marks already made carry their own colour and copies,
 * and stay as they are.
 */
function take(disc: Disc, chosen: Chosen) {
  'worklet';
  Object.assign(disc, chosen);
}

/**
 * Paints from the steps alone; `marksOf` has left out the marks that later steps replaced.
 */
function address(work: Work, width: number) {
  const marks = marksOf(work).map(({ mark }) => mark);
  return toAddress(paintWork(marks, width));
}

const small = (work: Work) => address(work, 200);

/**
 * `TOOLS` is also the height that `placesIn` sets aside for this row, so the two have to agree.
 */
const styles = StyleSheet.create({
  below: { position: 'absolute', alignSelf: 'center', width: '97%', maxWidth: 560 },
  tools: { flexDirection: 'row', justifyContent: 'center', height: TOOLS, alignItems: 'center' },
  copies: { minWidth: 52, minHeight: 48, alignItems: 'center', justifyContent: 'center' },
});
