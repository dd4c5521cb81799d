import type { SkCanvas } from '@shopify/react-native-skia';
import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { PixelRatio, StyleSheet, View } from 'react-native';
import { useArt } from '@/kit/canvas/scene';
import { T } from '@/kit/controls/T';
import { Tap } from '@/kit/controls/Tap';
import type { PlayArea } from '@/kit/frame/area';
import { useArea } from '@/kit/frame/area';
import { useSounds } from '@/kit/sound/sound';
import type { OpenGame } from '../../open';
import { useRestingScene } from '../../shared/rest/useRestingScene';
import { useKept } from '../../shared/stage/kept';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useGame } from '../../shared/stage/useGame';
import { toAddress } from '../../shared/strokes/address';
import { COLOURS } from '../../shared/strokes/colours';
import { Palette } from '../../shared/strokes/Palette';
import { SHARED_WIDTH, Shared } from '../../shared/strokes/Shared';
import { Shelf } from '../../shared/strokes/Shelf';
import { usePen } from '../../shared/strokes/usePen';
import { useVoice } from '../../shared/voice/useVoice';
import { Line } from '../../shared/words/Line';
import { Tool } from '../../shared/words/Tool';
import { drawMandala, freeArt, paintArt } from './art';
import { type Disc, type DiscEvent, lay, makeAt, newDisc } from './disc';
import { newDiscSheet, paintWork } from './pictures';
import { placesIn, TOOLS } from './places';
import { type Kept, marksOf, NEW, newPlay, type Work } from './play';
import { leaveDisc, moveDisc, resting, stepBack, stepDisc, touchDisc } from './sim';
import { answer, DISC_SOUNDS } from './sounds';
import { play as playDisc } from './turning';

const COPIES = [6, 12, 24];

/** A disc of clay: one line becomes twelve, and when it turns, a needle plays what was drawn. */
export default function MandalaDraw(game: OpenGame) {
  const area = useArea();
  const { dark, top, bottom, host } = game;
  const [first, keep] = useKept(game, NEW);
  const [kept, setKept] = useState(first);
  const { paused, complete, ...tell } = useGame(game);
  const metal = useVoice(game, 'kalimba');
  const strings = useVoice(game, 'harp');
  useSounds(DISC_SOUNDS);

  const [places] = useState(() => placesIn(area, top, bottom)); // in a window of another size a game opens anew
  const [fresh] = useState(() => () => newDisc({ ...places, still: host.reduce_motion, colour: first.colour, copies: first.copies }));
  const art = useArt(
    useCallback((size: PlayArea, pixelRatio: number) => paintArt(places, dark, size, pixelRatio), [places, dark]),
    freeArt,
  );

  const play = useRef<ReturnType<typeof newPlay>>(undefined);
  const work = kept.works[kept.open];
  const [turning, setTurning] = useState(false);
  /** Until the work has so many steps, it is said how a bead is moved. */
  const [slipped, setSlipped] = useState(0);
  const label = useMemo(() => describe(work), [work]);
  const onEvent = (event: DiscEvent) => {
    answer(event, { ...tell, metal: metal.current, strings: strings.current }, work.length);
    play.current?.hear(event);
    if (event.what === 'pushed' || event.what === 'rested') setTurning(event.what === 'pushed');
    if (event.what === 'round' && work.length > 0) complete();
    if (event.what === 'slipped') setSlipped((before) => before || work.length + 2);
  };
  const { world, change, act, picture, gesture } = useRestingScene(fresh, stepDisc, drawMandala, HANDS, { art, paused, onEvent });

  const hands = usePen(gesture, world);

  useEffect(() => {
    const playing = newPlay(first, {
      sheet: newDiscSheet(places.radius * Math.min(2, PixelRatio.get()), dark),
      onLay: (laid) => change(lay, laid),
      onKeep(now, grows) {
        keep(now);
        if (!grows) setKept(now);
      },
    });
    play.current = playing;
    playing.open();
    return () => {
      playing.stop();
      change(letGo);
    };
  }, [first, places, dark, change, keep]);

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
  const hint =
    work.length === 0 && !kept.half
      ? 'Draw one line, from the middle outwards.'
      : work.length < slipped
        ? 'Hold a bead, and it comes along.'
        : work.length > 3 && !kept.heard
          ? 'Push the disc at its rim, and listen.'
          : turning && !first.heard && label.includes('beads')
            ? 'Move a bead, and the tune changes.'
            : undefined;
  const portrait = (canvas: SkCanvas) => {
    const disc = art && play.current?.still(fresh());
    if (!disc) return;
    drawMandala(canvas, disc, undefined, art);
    letGo(disc);
  };
  return (
    <Stage
      game={game}
      ready={art !== undefined}
      portrait={kept.half ? undefined : portrait} // it takes longer than a frame, and no line waits for it
    >
      {shared && <Shared picture={shared} title="Mandala" onDone={() => setShared(undefined)} />}
      <Surface
        gesture={hands}
        picture={picture}
        accessible
        accessibilityRole="image"
        accessibilityLabel={label}
        accessibilityLiveRegion="polite"
        accessibilityActions={MAKING}
        onAccessibilityAction={({ nativeEvent }) => act(makeAt, nativeEvent.actionName === 'bead', work.length)}
      />
      <View style={[styles.below, { top: places.colours }]} pointerEvents="box-none">
        <Palette chosen={kept.colour} ink={ink} height={places.row} onChoose={chooseColour} />
        <View style={styles.tools} pointerEvents="box-none">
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
        </View>
      </View>
      <Line game={{ ...game, bottom: 1 - (places.colours + 8) / area.height }}>{hint}</Line>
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

const HANDS = { down: touchDisc, move: moveDisc, up: leaveDisc, resting };

const MAKING = [
  { name: 'activate', label: 'Add a ring of petals' },
  { name: 'bead', label: 'Add a ring of beads' },
];

type Chosen = Partial<Pick<Kept, 'colour' | 'copies'>>;

function take(disc: Disc, chosen: Chosen) {
  'worklet';
  Object.assign(disc, chosen);
}

function letGo(disc: Disc) {
  'worklet';
  disc.picture?.dispose();
  disc.picture = undefined;
  for (const { body } of disc.fresh) body?.dispose();
  disc.fresh = [];
}

/** What lies on the disc, with the newest first. */
function describe(work: Work) {
  const marks = marksOf(work)
    .reverse()
    .map(({ mark: { shape, colour, copies } }) => `${copies} ${COLOURS[colour].name} ${shape}s`);
  return marks.length ? `Disc with ${marks.join(', ')}` : 'Empty disc';
}

function address(work: Work, width: number) {
  const marks = marksOf(work).map(({ mark }) => mark);
  return toAddress(paintWork(marks, width));
}

const small = (work: Work) => address(work, 200);

const styles = StyleSheet.create({
  below: { position: 'absolute', alignSelf: 'center', width: '97%', maxWidth: 560 },
  tools: { flexDirection: 'row', justifyContent: 'center', height: TOOLS, alignItems: 'center' },
  copies: { minWidth: 52, minHeight: 48, alignItems: 'center', justifyContent: 'center' },
});
