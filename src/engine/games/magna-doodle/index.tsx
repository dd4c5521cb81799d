import { type ComponentProps, useCallback, useEffect, useRef, useState } from 'react';
import { PixelRatio, StyleSheet, View } from 'react-native';
import { useArt } from '@/kit/canvas/scene';
import type { PlayArea } from '@/kit/frame/area';
import { useArea } from '@/kit/frame/area';
import { useSounds } from '@/kit/sound/sound';
import { useUnhurriedPress } from '@/kit/touch/unhurried';
import type { OpenGame } from '../../open';
import { useHandSound } from '../../shared/hand/useHandSound';
import { useRestingScene } from '../../shared/rest/useRestingScene';
import { useKept } from '../../shared/stage/kept';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useGame } from '../../shared/stage/useGame';
import { SHARED_WIDTH, Shared } from '../../shared/strokes/Shared';
import { Shelf } from '../../shared/strokes/Shelf';
import { usePen } from '../../shared/strokes/usePen';
import { Line } from '../../shared/words/Line';
import { Tool } from '../../shared/words/Tool';
import { freeArt, paintArt } from './art';
import { HIGH, WIDE } from './board';
import { drawBoard } from './draw';
import { glide, leaveBoard, moveOnBoard, pullThrough, stepBack, takeTool, touchBoard } from './hands';
import { addressOf, middleOf, newBoardSheet } from './pictures';
import { placesIn } from './places';
import { type Kept, NEW, newPlay } from './play';
import { Spots } from './Spots';
import { resting, stepBoard } from './sim';
import { answer, BOARD_SOUNDS } from './sounds';
import { hintFor } from './words';
import { type Board, type BoardEvent, lay, letGo, newBoard } from './world';

/** A magnetic board: iron dust comes up behind a honeycomb to every line, and a slide takes it away. */
export default function MagnaDoodle(game: OpenGame) {
  const area = useArea();
  const { dark, top, bottom, host } = game;
  const [first, keep] = useKept<Kept>(game, NEW);
  const [kept, setKept] = useState(first);
  const { paused, complete, ...tell } = useGame(game);
  const crackle = useHandSound('iron-crackle', game);
  const rasp = useHandSound('slide-rasp', game);
  useSounds(BOARD_SOUNDS);

  const [places] = useState(() => placesIn(area, top, bottom)); // in a window of another size a game opens anew
  const [fresh] = useState(() => () => newBoard(places, { tool: first.tool, slide: first.slide, still: host.reduce_motion }));
  const art = useArt(
    useCallback((size: PlayArea, pixelRatio: number) => paintArt(places, dark, size, pixelRatio), [places, dark]),
    freeArt,
  );

  const play = useRef<ReturnType<typeof newPlay>>(undefined);
  const work = kept.works[kept.open];
  const onEvent = (event: BoardEvent) => {
    answer(event, { ...tell, crackle, rasp });
    play.current?.hear(event);
    if (event.what === 'cleared') complete();
  };
  const { world, change, act, picture, gesture } = useRestingScene(fresh, stepBoard, drawBoard, HANDS, { art, paused, onEvent });
  const hands = usePen(gesture, world);

  const told = useRef(tell);
  useEffect(() => {
    told.current = tell;
  });
  useEffect(() => {
    if (!art) return;
    const playing = newPlay(first, {
      sheet: newBoardSheet(places.scale * Math.min(2, PixelRatio.get()), art.dust),
      onLay: ({ guest, ...laid }) => change(lay, { ...laid, guest: middleOf(guest) }),
      onKeep(now, grows) {
        keep(now);
        if (!grows) setKept(now);
      },
      onVisit(_, warm) {
        if (warm) told.current.play('breath-out', { volume: 0.3, rate: 1.5 });
        else act(shiver);
        told.current.feel(warm ? 'success' : 'soft');
      },
      onReturn: (to) => act(glide, to),
    });
    play.current = playing;
    playing.show();
    return () => {
      playing.stop();
      change(letGo);
    };
  }, [art, first, places, change, act, keep]);

  const [shelf, setShelf] = useState(false);
  const [shared, setShared] = useState<string>();
  const ink = dark ? '#F4E3C6' : '#4A3212';
  const { tools } = places;
  return (
    <Stage
      game={game}
      ready={art !== undefined}
      portrait={(canvas) => {
        if (!art || !play.current) return;
        const board = fresh();
        lay(board, { picture: play.current.still(), known: 0, gone: 0 });
        drawBoard(canvas, board, undefined, art);
        letGo(board);
      }}
    >
      {shared && <Shared picture={shared} title="Magnetic Board" tall={HIGH / WIDE} onDone={() => setShared(undefined)} />}
      <Surface gesture={hands} picture={picture}>
        {art && (
          <Spots
            places={places}
            work={work}
            tool={kept.tool}
            onTake={(tool) => act(takeTool, tool)}
            onPull={() => act(pullThrough)}
            onDraw={() => play.current?.help()}
          />
        )}
      </Surface>
      <View style={[styles.tools, { top: tools.top, height: tools.height, width: tools.width, left: tools.left }]} pointerEvents="box-none">
        {kept.taken.length > 0 ? (
          <Step key="redo" icon="redo" label="Redo" ink={ink} onPress={() => play.current?.redo()} />
        ) : (
          <Step key="undo" icon="undo" label="Undo" ink={ink} disabled={work.length === 0} onPress={() => act(stepBack)} />
        )}
        <Tool icon="view-grid-outline" label="Boards" ink={ink} onPress={() => setShelf(true)} />
      </View>
      <Line game={{ ...game, bottom: 1 - (places.y + places.high - 6) / area.height }}>{hintFor(kept)}</Line>
      <Shelf
        visible={shelf}
        shelf={kept}
        thing="board"
        picture={small}
        onTake={(open) => play.current?.takeDown(open)}
        onBegin={() => play.current?.begin()}
        onRemove={() => play.current?.remove()}
        onShare={() => setShared(addressOf(work, SHARED_WIDTH))}
        onClose={() => setShelf(false)}
      />
    </Stage>
  );
}

/** Back or forth in the same place: a hurried finger shall not undo what it has just brought back. */
function Step({ onPress, ...tool }: ComponentProps<typeof Tool>) {
  const unhurried = useUnhurriedPress();
  return <Tool {...tool} onPress={unhurried(onPress)} />;
}

const HANDS = { down: touchBoard, move: moveOnBoard, up: leaveBoard, resting };

function shiver(board: Board) {
  'worklet';
  if (!board.still) board.shiver = 1.6;
}

const small = (work: Kept['works'][number]) => addressOf(work, 200);

const styles = StyleSheet.create({
  tools: { position: 'absolute', flexDirection: 'row', justifyContent: 'space-evenly', alignItems: 'center' },
});
