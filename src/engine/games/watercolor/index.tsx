import { Canvas, Picture, type SkCanvas } from '@shopify/react-native-skia';
import { useCallback, useEffect, useRef, useState } from 'react';
import { PixelRatio, StyleSheet, View } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import { useDerivedValue } from 'react-native-reanimated';
import { useArt, usePicture } from '@/kit/canvas/scene';
import type { PlayArea } from '@/kit/frame/area';
import { useArea } from '@/kit/frame/area';
import { useSounds } from '@/kit/sound/sound';
import type { OpenGame } from '../../open';
import { useRestingScene } from '../../shared/rest/useRestingScene';
import { useKept } from '../../shared/stage/kept';
import { Stage } from '../../shared/stage/Stage';
import { useGame } from '../../shared/stage/useGame';
import { COLOURS } from '../../shared/strokes/colours';
import { Palette } from '../../shared/strokes/Palette';
import { SHARED_WIDTH, Shared } from '../../shared/strokes/Shared';
import { Shelf } from '../../shared/strokes/Shelf';
import { usePen } from '../../shared/strokes/usePen';
import { Line } from '../../shared/words/Line';
import { drawEasel, drawFromAfar, drawTable, freeArt, paintArt } from './art';
import { HandTools } from './HandTools';
import { SIZES } from './hands';
import { hintFor } from './hints';
import { paintFibres } from './paper';
import { largePicture, paintSmall, smallPicture } from './pictures';
import { placesIn } from './places';
import { type Kept, NEW, NO_STEPS, newPlay, type Work } from './play';
import { COLS, ROWS } from './sheet';
import {
  clearAway,
  type Easel,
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
  touchSheet,
} from './sim';
import { NAMES, paintSketch } from './sketches';
import { answer, SHEET_SOUNDS } from './sounds';
import { useLean } from './useLean';

/** A wet sheet: colour runs as far as there is water, and dries with a dark rim. */
export default function Watercolor(game: OpenGame) {
  const area = useArea();
  const { dark, top, bottom } = game;
  const [first, keep] = useKept(game, NEW);
  const [kept, setKept] = useState(first);
  const [walked, keepSteps] = useKept({ inbox: game.inbox, name: `${game.name}_steps` }, NO_STEPS);
  const [{ steps }, setSteps] = useState(walked);
  const { paused, complete, ...tell } = useGame(game);
  useSounds(SHEET_SOUNDS);

  const [places] = useState(() => placesIn(area, top, bottom)); // in a window of another size a game opens anew
  const [fresh] = useState(() => () => newEasel(places, first));
  const art = useArt(
    useCallback((size: PlayArea, pixelRatio: number) => paintArt(places, dark, size, pixelRatio), [places, dark]),
    freeArt,
  );

  const play = useRef<ReturnType<typeof newPlay>>(undefined);
  const work = kept.works[kept.open];
  const onEvent = (event: SheetEvent) => {
    answer(event, tell);
    play.current?.hear(event);
    if (event.what === 'dried' && work.colours.length > 0) complete();
  };
  const { world, change, act, picture, gesture } = useRestingScene(fresh, stepSheet, drawEasel, HANDS, { art, paused, onEvent });
  const now = useDerivedValue(() => world.value.now);
  const table = usePicture(
    now,
    useCallback(
      (canvas: SkCanvas) => {
        'worklet';
        if (art) drawTable(canvas, world.value, art);
      },
      [art, world],
    ),
  );
  const hands = usePen(gesture, world);

  useEffect(() => {
    const fibres = paintFibres();
    const playing = newPlay(first, walked, {
      onLay(sheet, wet) {
        act(layOn, sheet, fibres, wet);
      },
      onKeep(now) {
        keep(now);
        setKept(now);
      },
      onSteps(now) {
        keepSteps(now);
        setSteps(now);
      },
    });
    play.current = playing;
    playing.lay();
    return () => change(clearAway);
  }, [first, walked, change, act, keep, keepSteps]);

  const { drawing } = work;
  useEffect(() => {
    change(pullUp, drawing ? paintSketch(drawing, COLS * places.cell * Math.min(2, PixelRatio.get())) : undefined);
  }, [drawing, places, change]);

  useLean(
    work.wet,
    useCallback((x: number, y: number) => change(leanTo, x, y), [change]),
  );

  const choose = useCallback(
    (next: Choice) => {
      play.current?.choose(next);
      change(take, next);
    },
    [change],
  );
  const dip = useCallback((colour: number) => choose({ colour, tool: 'colour' }), [choose]);

  const [shelf, setShelf] = useState(false);
  const [shared, setShared] = useState<string>();
  const ink = dark ? '#E6E9F6' : '#22365C';
  return (
    <Stage
      game={game}
      ready={art !== undefined}
      portrait={(canvas) => {
        if (!art) return;
        const sheet = paintSmall(work);
        drawFromAfar(canvas, sheet, places, art);
        sheet.dispose();
      }}
    >
      {shared && <Shared picture={shared} title="Watercolor" tall={ROWS / COLS} onDone={() => setShared(undefined)} />}
      <GestureDetector gesture={hands}>
        <View
          accessible
          accessibilityRole="image"
          accessibilityLabel={describe(work)}
          accessibilityLiveRegion="polite"
          accessibilityActions={PAINTING}
          onAccessibilityAction={() => {
            act(paintBand, steps.length);
          }}
          style={StyleSheet.absoluteFill}
        >
          <Canvas style={StyleSheet.absoluteFill}>
            <Picture picture={table} />
          </Canvas>
          <Canvas style={StyleSheet.absoluteFill}>
            <Picture picture={picture} />
          </Canvas>
        </View>
      </GestureDetector>
      <View style={[styles.below, { top: places.below }]} pointerEvents="box-none">
        <View style={{ height: places.palette, justifyContent: 'center', paddingHorizontal: 10 }} pointerEvents="box-none">
          <Palette
            chosen={kept.tool === 'colour' ? kept.colour : -1}
            ink={dark ? '#FFF1DC' : '#5B3A1E'}
            height={places.row}
            wet
            onChoose={dip}
          />
        </View>
        <HandTools
          tool={kept.tool}
          size={kept.size}
          ink={ink}
          canUndo={steps.length > 0}
          onTool={(tool) => choose({ tool })}
          onBrush={() => choose(kept.tool === 'colour' ? { size: (kept.size + 1) % SIZES.length } : { tool: 'colour' })}
          onUndo={() => {
            act(stepBack);
          }}
          onSketch={() => play.current?.change({ drawing: (drawing + 1) % NAMES.length })}
          sketch={NAMES[drawing]}
          onSheets={() => setShelf(true)}
        />
      </View>
      <Line game={{ ...game, bottom: 1 - (places.below - 4) / area.height }}>{hintFor(work, steps.length, kept.tool)}</Line>
      <Shelf
        visible={shelf}
        shelf={kept}
        thing="sheet"
        shape={COLS / ROWS}
        picture={smallPicture}
        onTake={(open) => play.current?.takeDown(open)}
        onBegin={() => play.current?.begin()}
        onRemove={() => play.current?.remove()}
        onShare={() => setShared(largePicture(work, SHARED_WIDTH))}
        onClose={() => setShelf(false)}
      />
    </Stage>
  );
}

const PAINTING = [{ name: 'activate', label: 'Paint a band of colour' }];

const HANDS = { down: touchSheet, move: moveOnSheet, up: leaveSheet, resting };

function leanTo(easel: Easel, x: number, y: number) {
  'worklet';
  easel.phone = [x, y];
}

type Choice = Partial<Pick<Kept, 'tool' | 'colour' | 'size'>>;

function take(easel: Easel, choice: Choice) {
  'worklet';
  Object.assign(easel, choice);
}

/** What lies on the sheet, with the newest first. */
function describe({ colours, wet }: Work) {
  const names = [...colours].reverse().map((colour) => COLOURS[colour].name);
  return names.length ? `${wet ? 'Wet' : 'Dry'} sheet with ${names.join(', ')}` : 'Bare sheet';
}

const styles = StyleSheet.create({
  below: { position: 'absolute', alignSelf: 'center', width: '97%', maxWidth: 560 },
});
