/*
 * Shows the game on its stage and links three things: the kept works, the running world and the
 * words around it. The world changes through act and touches; its events come back to be heard,
 * spoken and, when they carry a sheet, kept. Changing the open work means keeping the new list and
 * laying a new world made from it, in one go. Whether the open work has set decides between the
 * hint line and the way onward.
 */
import { useCallback, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { artPictures } from '@/generated/pictures';
import { loadImage } from '@/kit/canvas/paint';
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
import { freeField, paintField } from './art';
import { drawField } from './draw';
import { combBlindly, leaveSheet, moveOnSheet, pourBlindly, rollBlindly, touchSheet, undoStroke } from './hands';
import { BARE, type Work, workOf } from './kept';
import { largePicture, smallPicture } from './pictures';
import { clearAway, lay, resting, stepSheet, takePresent, turnVase } from './sim';
import { FIELD_SOUNDS, useFieldSounds } from './sounds';
import { beginning, deedsFor, ending, GIFT_PICTURES, heard, labelFor, lineFor, ownFlowers, strokesOf } from './words';
import { busyOn, type FieldEvent, giftFor, newWorld, type Place, placeSheet, TOOLS } from './world';

/** All sheets and vases, and which of them lies here. */
type Kept = { works: Work[]; open: number };

/**
 * What the shared toy needs to run this game: how to begin, place, step, draw and end it, and what
 * fingers do.
 */
const FLOW_FIELD = {
  sounds: FIELD_SOUNDS,
  first: { works: [BARE], open: 0 } as Kept,
  place: placeSheet,
  busy: busyOn,
  paint: paintField,
  free: freeField,
  // An index without a work falls back to bare clay.
  make: ({ works, open }: Kept, place: Place) => newWorld(works[open] ?? BARE, place, dayKey()),
  step: stepSheet,
  draw: drawField,
  rehearses: 0.2,
  end: clearAway,
  hands: { down: touchSheet, move: moveOnSheet, up: leaveSheet, resting },
};

/** Currents are combed into clay, and threads of paint take every bend of them. The full sheet rolls up into a vase. */
export default function FlowField(game: OpenGame) {
  // Undefined means that no event has spoken yet, and the beginning of the work is shown instead.
  const [line, setLine] = useState<string>();
  const [says, setSays] = useState('');
  const [shelf, setShelf] = useState(false);
  // The address of the picture being shared; its view is shown as long as there is one.
  const [shared, setShared] = useState<string>();
  const onEvent = (event: FieldEvent) => {
    answer(event);
    // Read from the ref, because events can come between two renders, when the works seen by this
    // render are already old.
    const now = newest.current;
    if ('sheet' in event) keep(workOn(now, workOf(event.sheet)));
    if (event.what === 'stands') tell.complete();
    // An event without words of its own leaves the last line standing.
    setLine((before) => lineFor(event, now.works[now.open]) ?? before);
    setSays((before) => heard(event) ?? before);
  };
  const { kept, newest, keep, place, art, act, world, tell, stage, surface } = useToy(game, FLOW_FIELD, onEvent);
  const answer = useFieldSounds(game, tell);
  const work = kept.works[kept.open] ?? BARE;

  const today = dayKey();
  // A vase with its own flowers needs no gift, which -1 stands for.
  const gift = ownFlowers(work) ? -1 : giftFor(work, today);
  useEffect(() => {
    if (gift < 0) return;
    // The picture may arrive after the work has changed or the game has closed. It is then
    // disposed instead of being put into the wrong vase.
    let wanted = true;
    loadImage(artPictures[GIFT_PICTURES[gift]]).then((image) => (wanted ? act(takePresent, image) : image.dispose()));
    return () => {
      wanted = false;
    };
  }, [gift, act]);

  // Keeps the works, drops the old line and lays the open one. The line must go, as it spoke of
  // the sheet before.
  const show = useCallback(
    (next: Kept) => {
      keep(next);
      setLine(undefined);
      act(lay, newWorld(next.works[next.open], place, dayKey()), art);
    },
    [keep, act, place, art],
  );
  // On a full shelf this opens the shelf instead of beginning a sheet. A new sheet gets one round
  // more than the highest kept: after rounds 0 and 3 comes 4.
  const next = () => {
    if (isShelfFull(kept)) setShelf(true);
    else show(begin(kept, { ...BARE, round: Math.max(...kept.works.map(({ round }) => round)) + 1 }));
  };
  /** A vase that is taken down is rolled out again, to be worked on. */
  const takeDown = (open: number) => show({ works: kept.works.map((one, i) => (i === open ? { ...one, set: '' } : one)), open });

  // Actions of a screen reader by name; an unknown one pours. All get the same second argument,
  // true for a whirl, which tells the two uses of combBlindly apart.
  const does = { activate: pourBlindly, comb: combBlindly, whirl: combBlindly, roll: rollBlindly, turn: turnVase };
  const ink = game.dark ? '#DCE6F8' : '#0B1D3A';
  // Undo is offered while the work has strokes and has not set; the shelf needs a second work or a
  // finished vase. The round as key gives each vase a fresh Onward.
  return (
    <Stage {...stage}>
      {shared && <Shared picture={shared} title="Flow Field" tall={place.height / place.width} onDone={() => setShared(undefined)} />}
      <Surface
        {...surface}
        accessible
        accessibilityRole="image"
        accessibilityLabel={labelFor(work)}
        accessibilityActions={deedsFor(work)}
        onAccessibilityAction={({ nativeEvent: { actionName } }) =>
          act(does[actionName as keyof typeof does] ?? pourBlindly, actionName === 'whirl')
        }
      />
      {work.set ? (
        <Onward key={work.round} say={ending(work, today, gift)} label="New sheet" onPress={next} />
      ) : (
        <Line game={{ bottom: 1 - (place.bottom - TOOLS) / place.height }}>{line ?? beginning(work)}</Line>
      )}
      <View style={[styles.tools, { bottom: place.height - place.bottom + 4 }]}>
        <View>{!work.set && strokesOf(work) > 0 && <Tool icon="undo" label="Undo" ink={ink} onPress={() => act(undoStroke)} />}</View>
        <View>
          {(kept.works.length > 1 || work.set !== '') && (
            <Tool icon="view-grid-outline" label="Vases" ink={ink} onPress={() => setShelf(true)} />
          )}
        </View>
      </View>
      <Said>{says}</Said>
      <Shelf
        visible={shelf}
        shelf={kept}
        thing="vase"
        shape={2 / 3}
        picture={smallPicture}
        onTake={takeDown}
        onBegin={next}
        onRemove={() => show(remove(kept, BARE))}
        onShare={() => art && setShared(largePicture(world.value, art, SHARED_WIDTH / 2))}
        onClose={() => setShelf(false)}
      />
    </Stage>
  );
}

/**
 * The strip of tools spans the whole width, so box-none lets touches between the buttons through
 * to the sheet.
 */
const styles = StyleSheet.create({
  tools: { position: 'absolute', left: 0, right: 0, flexDirection: 'row', justifyContent: 'space-between', pointerEvents: 'box-none' },
});
