/*
 * Puts the game on the screen and ties its pieces together. useToy runs the board with the
 * functions in BOARD; its events come back here, make their sounds and go on to the play, which
 * looks after the kept works. The play in turn changes the board only through change and act.
 * Buttons take the same two ways: what touches the board goes through act, what touches the kept
 * works goes straight to the play.
 */
import { type ComponentProps, useEffect, useRef, useState } from 'react';
import { PixelRatio, StyleSheet } from 'react-native';
import Animated from 'react-native-reanimated';
import { fadeIn } from '@/kit/look/motion';
import { useUnhurriedPress } from '@/kit/touch/unhurried';
import type { OpenGame } from '../../open';
import { useHandSound } from '../../shared/hand/useHandSound';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import { SHARED_WIDTH, Shared } from '../../shared/strokes/Shared';
import { Shelf } from '../../shared/strokes/Shelf';
import { usePen } from '../../shared/strokes/usePen';
import { Line } from '../../shared/words/Line';
import { Tool } from '../../shared/words/Tool';
import { freeArt, paintArt } from './art';
import { HIGH, WIDE } from './board';
import { drawBoard } from './draw';
import { glide, leaveBoard, moveOnBoard, pullThrough, stepBack, takeTool, touchBoard } from './hands';
import { addressOf, companionOf, newBoardSheet } from './pictures';
import { type Places, placesIn } from './places';
import { type Kept, NEW, newPlay } from './play';
import { Spots } from './Spots';
import { resting, stepBoard } from './sim';
import { answer, BOARD_SOUNDS } from './sounds';
import { hintFor } from './words';
import { type Board, lay, letGo, newBoard } from './world';

/**
 * Stands outside the component, so that useToy gets the same object at every render.
 */
const BOARD = {
  sounds: BOARD_SOUNDS,
  first: NEW,
  place: placesIn,
  paint: paintArt,
  free: freeArt,
  make: (kept: Kept, places: Places, still: boolean) => newBoard(places, kept, still),
  step: stepBoard,
  draw: drawBoard,
  end: letGo,
  hands: { down: touchBoard, move: moveOnBoard, up: leaveBoard, resting },
};

/** A magnetic board: iron dust comes up behind a honeycomb to every line, and a slide takes it away. */
export default function MagnaDoodle(game: OpenGame) {
  const crackle = useHandSound('iron-crackle', game);
  const rasp = useHandSound('slide-rasp', game);
  // A ref, as the event handler below is made before there is a play. Until the art is painted,
  // events make their sounds but no play hears them.
  const play = useRef<ReturnType<typeof newPlay>>(undefined);
  const { kept, keep, newest, place, art, act, change, world, tell, stage, surface } = useToy(game, BOARD, (event) => {
    answer(event, { ...tell, crackle, rasp });
    play.current?.hear(event);
    if (event.what === 'cleared') tell.complete();
  });
  // Taken out of tell so that the effect can depend on these two alone, and not on the object
  // round them.
  const { play: sound, feel } = tell;
  const gesture = usePen(surface.gesture, world);

  useEffect(() => {
    if (!art) return;
    const playing = newPlay(newest.current, {
      sheet: newBoardSheet(place.scale * Math.min(2, PixelRatio.get()), art.dust),
      // The play names only a visit; the board wants the companion itself, or nothing when nobody
      // is there.
      onLay: ({ visit, ...laid }) => change(lay, { ...laid, guest: visit && companionOf(visit) }),
      onKeep: keep,
      onVisit(_, warm) {
        if (warm) sound('breath-out', { volume: 0.3, rate: 1.5 });
        else act(shiver);
        feel(warm ? 'success' : 'soft');
      },
      onReturn: (to) => act(glide, to),
    });
    // Set before show, so that whatever show sets off already finds the play.
    play.current = playing;
    playing.show();
    // The play starts from newest.current, and kept is not in the list: otherwise each saved line
    // would stop the play and begin another. New art or a new place does so on purpose.
    return playing.stop;
  }, [art, newest, place, change, act, keep, sound, feel]);

  const [shelf, setShelf] = useState(false);
  const [shared, setShared] = useState<string>();
  const work = kept.works[kept.open];
  const ink = game.dark ? '#F4E3C6' : '#4A3212';
  return (
    <Stage
      {...stage}
      portrait={(canvas) => {
        // The portrait gets a board of its own, a still one, so the live one is not disturbed. It
        // is let go only after drawBoard has read the picture laid on it.
        if (!art || !play.current) return;
        const board = BOARD.make(newest.current, place, true);
        lay(board, { picture: play.current.still(), known: 0, gone: 0 });
        drawBoard(canvas, board, undefined, art);
        letGo(board);
      }}
    >
      {shared && <Shared picture={shared} title="Magnetic Board" tall={HIGH / WIDE} onDone={() => setShared(undefined)} />}
      <Surface {...surface} gesture={gesture}>
        {art && (
          <Spots
            places={place}
            work={work}
            tool={kept.tool}
            tools={kept.pulls > 0 ? ['pen', 'magnet'] : ['pen']}
            onTake={(tool) => act(takeTool, tool)}
            onPull={() => act(pullThrough)}
            onDraw={() => play.current?.help()}
          />
        )}
      </Surface>
      {(kept.works.length > 1 || work.length > 0 || kept.taken.length > 0) && (
        <Animated.View entering={fadeIn(400)} style={[styles.tools, place.tools]} pointerEvents="box-none">
          {kept.taken.length > 0 ? (
            <Step key="redo" icon="redo" label="Redo" ink={ink} onPress={() => play.current?.redo()} />
          ) : (
            <Step key="undo" icon="undo" label="Undo" ink={ink} disabled={work.length === 0} onPress={() => act(stepBack)} />
          )}
          <Tool icon="view-grid-outline" label="Boards" ink={ink} onPress={() => setShelf(true)} />
        </Animated.View>
      )}
      <Line game={{ bottom: place.words }}>{hintFor(kept)}</Line>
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
  // Undo and redo have different keys above, so when one takes the place of the other it starts
  // with a press state of its own.
  const unhurried = useUnhurriedPress();
  return <Tool {...tool} onPress={unhurried(onPress)} />;
}

/**
 * Runs through act when a visit is not warm. From 1.6 the shaking in enterPane has its full width
 * until 0.6 is reached; a still board is left alone.
 */
function shiver(board: Board) {
  'worklet';
  if (!board.still) board.shiver = 1.6;
}

const small = (work: Kept['works'][number]) => addressOf(work, 200);

const styles = StyleSheet.create({
  tools: { position: 'absolute', flexDirection: 'row', justifyContent: 'space-evenly', alignItems: 'center' },
});
