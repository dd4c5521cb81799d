/*
 * Puts the watercolour toy on the screen and keeps two sides in step: React state for sheets,
 * steps and buttons, and an easel that worklets change. A button speaks to `play`, to the easel
 * through `act` or `change`, or to both. The easel answers with events, which `onEvent` turns into
 * sounds, completion and the hanging view. `play` in turn hands back sheets to lay, works to keep
 * and steps taken, through the callbacks it gets in the effect. No button waits for an answer:
 * `hang` asks for the sheet to go up, and the view follows when 'lifted' arrives.
 */
import { Canvas, Picture, type SkCanvas } from '@shopify/react-native-skia';
import { useCallback, useEffect, useRef, useState } from 'react';
import { PixelRatio, StyleSheet, View } from 'react-native';
import Animated, { useDerivedValue } from 'react-native-reanimated';
import { usePicture } from '@/kit/canvas/scene';
import { Button } from '@/kit/controls/Button';
import type { PlayArea } from '@/kit/frame/area';
import { useArea } from '@/kit/frame/area';
import { fadeIn, fadeOut } from '@/kit/look/motion';
import { space } from '@/kit/look/theme';
import type { OpenGame } from '../../open';
import { useLean } from '../../shared/hand/useLean';
import { useKept } from '../../shared/stage/kept';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import { COLOURS } from '../../shared/strokes/colours';
import { Palette } from '../../shared/strokes/Palette';
import { SHARED_WIDTH, Shared } from '../../shared/strokes/Shared';
import { Shelf } from '../../shared/strokes/Shelf';
import { usePen } from '../../shared/strokes/usePen';
import { Line } from '../../shared/words/Line';
import { Onward } from '../../shared/words/Onward';
import { useWordsPlace } from '../../shared/words/place';
import { useNoticed } from '../../shared/words/useNoticed';
import { drawEasel, drawFromAfar, drawTable, freeArt, paintArt } from './art';
import { HandTools } from './HandTools';
import { SIZES } from './hands';
import { hintFor, praise } from './hints';
import { LAMPS } from './look';
import { paintFibres } from './paper';
import { largePicture, paintSmall, paintWork, smallPicture } from './pictures';
import { type Places, placesIn } from './places';
import { type Kept, NEW, NO_STEPS, newPlay, type Work } from './play';
import { COLS, ROWS } from './sheet';
import {
  clearAway,
  type Easel,
  hangUp,
  layOn,
  leaveSheet,
  moveOnSheet,
  newEasel,
  paintBand,
  pullUp,
  resting,
  type SheetEvent,
  stepBack,
  stepSheet,
  takeDown,
  touchSheet,
} from './sim';
import { NAMES, paintSketch } from './sketches';
import { answer, SHEET_SOUNDS } from './sounds';

/**
 * It stands outside the component, so `useToy` gets the same object at each render.
 */
const WATERCOLOR = {
  sounds: SHEET_SOUNDS,
  first: NEW,
  place: placesIn,
  paint: paintArt,
  free: freeArt,
  // The order of the arguments changes here: `kept` comes in first, but `newEasel` wants the
  // places first.
  make: (kept: Kept, places: Places, still: boolean) => newEasel(places, kept, still),
  step: stepSheet,
  draw: drawEasel,
  end: clearAway,
  hands: { down: touchSheet, move: moveOnSheet, up: leaveSheet, resting },
};
/** Who has touched a sheet so often, and then left it to dry, has finished it. */
const FINISHED = 4;

/** A wet sheet: colour runs as far as there is water, and dries with a dark rim. Then it hangs on the line with the others. */
export default function Watercolor(game: OpenGame) {
  const { dark } = game;
  const area = useArea();
  const [walked, keepSteps] = useKept({ inbox: game.inbox, name: `${game.name}_steps` }, NO_STEPS);
  // `walked` seeds this state at the first render and no later. From then on `onSteps` writes
  // both: the kept one for the next visit, this one to draw the buttons and hints anew.
  const [{ steps }, setSteps] = useState(walked);
  // True from 'lifted' until 'down', or until another sheet is laid. It swaps the tools for the
  // closing words, stops the leaning, and changes what the accessibility action does.
  const [hangs, setHangs] = useState(false);
  const play = useRef<ReturnType<typeof newPlay>>(undefined);

  // It reads `tell`, `work`, `steps` and `hang`, which are declared further down, so it must not
  // be called before this render has got past them.
  const onEvent = (event: SheetEvent) => {
    answer(event, tell);
    play.current?.hear(event);
    if (event.what === 'lifted') setHangs(true);
    if (event.what === 'down') setHangs(false);
    // A bare sheet that dries counts for nothing. A painted one is complete each time it dries,
    // but goes up by itself only from `FINISHED` steps on: with three it stays on the table, with
    // four it hangs.
    if (event.what !== 'dried' || work.colours.length === 0) return;
    tell.complete();
    if (steps.length >= FINISHED) hang();
  };
  const { kept, keep, newest, place, art, act, change, world, tell, stage, surface } = useToy(game, WATERCOLOR, onEvent);
  const work = kept.works[kept.open];

  // The table picture is given this one number to watch, and not the whole world.
  const seen = useDerivedValue(() => world.value.seen);
  const table = usePicture(
    seen,
    useCallback(
      (canvas: SkCanvas, _: number, size: PlayArea) => {
        'worklet';
        // Until `art` is there the table stays empty. As `art` is a dependency of the callback,
        // its arrival makes a new one that draws.
        if (art) drawTable(canvas, world.value, size, art);
      },
      [art, world],
    ),
  );
  const hands = usePen(surface.gesture, world);

  // One play for as long as the dependencies stay the same. If one of them changed at each render,
  // the play would be stopped and the sheet laid again each time, so they have to be stable.
  // `newest` is read through its ref, so that a change of what is kept does not start all this
  // over.
  useEffect(() => {
    const fibres = paintFibres();
    const playing = newPlay(newest.current, walked, {
      onLay(sheet, wet) {
        setHangs(false);
        act(layOn, sheet, fibres, wet);
      },
      onKeep: keep,
      onSteps(now) {
        keepSteps(now);
        setSteps(now);
      },
    });
    // Set before `lay()`, so that an event which comes of the laying finds a play to hear it.
    play.current = playing;
    playing.lay();
    return () => playing.stop();
  }, [newest, walked, act, keep, keepSteps]);

  const { drawing } = work;
  // Sketch 0 is no sketch: then `undefined` goes to the easel and nothing is painted. Others are
  // painted as wide as the sheet, with two pixels for a point at most, even on a screen that has
  // three.
  useEffect(() => {
    change(pullUp, drawing ? paintSketch(drawing, COLS * place.cell * Math.min(2, PixelRatio.get())) : undefined);
  }, [drawing, place, change]);

  // Leaning matters only to a wet sheet on the table, so a dry or hanging one does not ask for it.
  useLean(
    work.wet && !hangs,
    useCallback((x: number, y: number) => change(leanTo, x, y), [change]),
  );

  const lamp = LAMPS[dark ? 'dark' : 'light'];
  // The open sheet is left out by identity, and bare ones too. Of the rest the last two hang
  // beside it, in their old order: with four painted sheets and the second open, these are the
  // third and fourth.
  const hang = () => {
    const others = kept.works.filter((other) => other !== work && other.colours.length > 0);
    act(
      hangUp,
      others.slice(-2).map((other) => paintSmall(other, lamp)),
    );
  };
  // Both sides have to hear of it: `play` for what is kept and shown as chosen, the easel for the
  // next touch. With one of them left out, the buttons and the brush would disagree.
  const choose = useCallback(
    (next: Choice) => {
      play.current?.choose(next);
      change(take, next);
    },
    [change],
  );
  // Taking a colour also takes the colour brush, else a tap on the palette with salt in hand would
  // change nothing on the sheet.
  const dip = useCallback((colour: number) => choose({ colour, tool: 'colour' }), [choose]);

  const [shelf, setShelf] = useState(false);
  const [shared, setShared] = useState<string>();
  return (
    <Stage
      {...stage}
      portrait={(canvas) => {
        // Painted for this one portrait, at a whole number of pixels, and so disposed of as soon
        // as it is drawn.
        const sheet = art && paintWork(work, Math.round(COLS * place.cell), lamp);
        if (sheet) drawFromAfar(canvas, sheet, place, art);
        sheet?.dispose();
      }}
    >
      {shared && <Shared picture={shared} title="Watercolor" tall={ROWS / COLS} onDone={() => setShared(undefined)} />}
      <Canvas style={StyleSheet.absoluteFill}>
        <Picture picture={table} />
      </Canvas>
      <Surface
        gesture={hands}
        picture={surface.picture}
        accessible
        accessibilityRole="image"
        accessibilityLabel={describe(work, hangs)}
        accessibilityLiveRegion="polite"
        accessibilityActions={hangs ? HANGING : PAINTING}
        onAccessibilityAction={() => {
          // There is one action with two meanings, and `hangs` decides here just as it decides
          // which label is read out.
          if (hangs) act(takeDown);
          else act(paintBand, steps.length);
        }}
      />
      {hangs && !work.wet && <Finished work={work} onNext={() => play.current?.begin()} onSheets={() => setShelf(true)} />}
      {!hangs && (
        <Animated.View entering={fadeIn(300)} exiting={fadeOut(200)} style={[styles.below, { top: place.below }]} pointerEvents="box-none">
          <View style={{ height: place.palette, justifyContent: 'center', paddingHorizontal: 10 }} pointerEvents="box-none">
            <Palette
              chosen={kept.tool === 'colour' ? kept.colour : -1}
              ink={dark ? '#FFF1DC' : '#5B3A1E'}
              height={place.row}
              wet
              onChoose={dip}
            />
          </View>
          <HandTools
            tool={kept.tool}
            size={kept.size}
            ink={dark ? '#E6E9F6' : '#22365C'}
            canUndo={steps.length > 0}
            painted={work.colours.length > 0}
            onTool={(tool) => choose({ tool })}
            onBrush={() => choose(kept.tool === 'colour' ? { size: (kept.size + 1) % SIZES.length } : { tool: 'colour' })}
            onUndo={() => {
              act(stepBack);
            }}
            onSketch={() => play.current?.change({ drawing: (drawing + 1) % NAMES.length })}
            sketch={NAMES[drawing]}
            onSheets={() => setShelf(true)}
            onHang={hang}
          />
        </Animated.View>
      )}
      <Line game={{ bottom: 1 - (place.below - 4) / area.height }}>{hangs ? undefined : hintFor(work, steps.length, kept.tool)}</Line>
      <Shelf
        visible={shelf}
        shelf={kept}
        thing="sheet"
        shape={COLS / ROWS}
        picture={smallPicture}
        onTake={(open) => play.current?.takeDown(open)}
        onBegin={() => play.current?.begin()}
        onRemove={() => play.current?.remove()}
        onShare={() => setShared(largePicture(work, SHARED_WIDTH) ?? undefined)}
        onClose={() => setShelf(false)}
      />
    </Stage>
  );
}

/** What hangs there has dried: then there may be another. */
function Finished({ work, onNext, onSheets }: { work: Work; onNext: () => void; onSheets: () => void }) {
  const { style } = useWordsPlace();
  const noticed = useNoticed(3000);
  return (
    <View style={[styles.finished, style]}>
      <Onward say={praise(work)} label="New sheet" onPress={onNext} style={styles.onward} />
      {noticed && <Button size="sm" variant="ghost" label="All sheets" onPress={onSheets} />}
    </View>
  );
}

/**
 * Both lists use the name 'activate', so the handler need not look at which action came.
 */
const PAINTING = [{ name: 'activate', label: 'Paint a band of colour' }];
const HANGING = [{ name: 'activate', label: 'Take it down' }];

function leanTo(easel: Easel, x: number, y: number) {
  'worklet';
  easel.phone = [x, y];
}

/**
 * What is absent stays as it was. A key that is present but undefined would still be copied over
 * the old value.
 */
type Choice = Partial<Pick<Kept, 'tool' | 'colour' | 'size'>>;

/**
 * Changes the easel in place. `Object.assign` does not check the names, so the easel must call
 * these fields just as `Kept` does.
 */
function take(easel: Easel, choice: Choice) {
  'worklet';
  Object.assign(easel, choice);
}

/** What lies on the sheet, with the newest first. */
function describe({ colours, wet }: Work, hangs: boolean) {
  // Copied first, because `reverse` turns an array around in place and would reorder the colours
  // of the work itself.
  const names = [...colours].reverse().map((colour) => COLOURS[colour].name);
  if (names.length === 0) return 'Bare sheet';
  return `${wet ? 'Wet' : 'Dry'} sheet with ${names.join(', ')}${hangs ? ', on the line' : ''}`;
}

/**
 * The tools take 97% of the width up to 560 points: 378 on a screen of 390, and no more than 560
 * from about 578 on.
 */
const styles = StyleSheet.create({
  below: { position: 'absolute', alignSelf: 'center', width: '97%', maxWidth: 560 },
  finished: { position: 'absolute', left: 0, right: 0, alignItems: 'center', paddingBottom: space.md, pointerEvents: 'box-none' },
  onward: { alignItems: 'center', gap: space.sm },
});
