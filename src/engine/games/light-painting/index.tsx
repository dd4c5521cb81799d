/*
 * Shows one film at one place, from the dark scene to its photograph, and moves on to other films.
 * The saved record picks the land, the land picks a toy, and useToy is given that toy together
 * with the event handler. Events from the night are turned into film fields and kept, and what is
 * on screen follows from the open film, above all from whether `taken` is filled. Changing films
 * means keeping the new record first, fading to black, and then mounting everything afresh, since
 * the place is fixed for as long as one night is mounted.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { fadeIn } from '@/kit/look/motion';
import { dayKey } from '@/kit/time/days';
import { useTimers } from '@/kit/time/timers';
import { readSave } from '../../inbox';
import type { OpenGame } from '../../open';
import { Spot } from '../../shared/stage/Spot';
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
import { freeNight, paintNight } from './art';
import { drawNight } from './draw';
import { loadedNight, unload } from './film';
import { type Film, filmOf, nextLand, UNEXPOSED, written } from './kept';
import { LAND, NIGHTS } from './looks';
import { moonIn } from './moon';
import { busyOn, type NightEvent, type Place, placeIn, releaseAt } from './night';
import { pictureOf } from './pictures';
import { closeShutter, leaveTorch, moveTorch, resting, shineOn, stepNight, touchNight, undoSweep } from './sim';
import { NIGHT_SOUNDS, useNightSounds } from './sounds';
import { beginning, caption, heard, labelFor, landOf } from './words';

/** All films, and which one is in the camera or on the desk. */
type Kept = { works: Film[]; open: number };

/**
 * An `open` that points past the list gives the unexposed film, and a film from an older list of
 * places gets its land renumbered.
 */
const filmIn = ({ works, open }: Kept) => filmOf(works[open]);

/** What is the same at every place. */
const LIGHT_PAINTING = {
  sounds: NIGHT_SOUNDS,
  first: { works: [UNEXPOSED], open: 0 } as Kept,
  busy: busyOn,
  paint: paintNight,
  free: freeNight,
  // A film that was only partly exposed goes in together with its place, not just the number of
  // the land.
  make: (kept: Kept, place: Place) => loadedNight(filmIn(kept), place),
  step: stepNight,
  draw: drawNight,
  end: unload,
  rehearses: 0.2,
  hands: { down: touchNight, move: moveTorch, up: leaveTorch, resting },
};

/** One for each place: there a game opens anew. */
const TOYS = NIGHTS.map((_, land) => ({ ...LIGHT_PAINTING, place: (room: Parameters<typeof placeIn>[0]) => placeIn(room, land) }));

/**
 * Both the fade and the wait before the remount last this long, so the scene is swapped only once
 * the screen is black.
 */
const GOES_DARK_MS = 420;

/** A place in the dark: a torch finds what is there, and draws in the air what is not. Then the photograph comes up. */
export default function LightPainting(game: OpenGame) {
  // The number itself means nothing: a new key makes React drop all state and timers of the old
  // night.
  const [night, setNight] = useState(0);
  return <OneNight key={night} game={game} onEnd={() => setNight(night + 1)} />;
}

function OneNight({ game, onEnd }: { game: OpenGame; onEnd: () => void }) {
  // Read once for each mount, so the land stays put even after `show` has kept a film from
  // elsewhere. Fields that the save lacks come from `first`.
  const [{ land }] = useState(() => filmIn({ ...LIGHT_PAINTING.first, ...readSave(game.inbox, game.name) }));
  const [drew, setDrew] = useState(false);
  const [says, setSays] = useState('');
  const [shelf, setShelf] = useState(false);
  const [shared, setShared] = useState<string>();
  // Hides Undo, and Photos too until the film is taken. Nothing sets it back but the remount.
  const [closed, setClosed] = useState(false);
  const [dark, setDark] = useState(false);
  const { after } = useTimers();
  // It uses constants declared further down, so it must not be called while this render is still
  // running.
  const onEvent = (event: NightEvent) => {
    answer(event);
    if (event.what === 'exposed') {
      // `film` is turned into text by `written`, and `what` is no part of a film; whatever else
      // the event carries is kept under its own name.
      const { film, what, ...rest } = event;
      keepFilm({ ...written(film), ...rest, high: place.high, taken: '' });
    }
    if (event.what === 'shines' && event.air) setDrew(true);
    if (event.what === 'closes') setClosed(true);
    if (event.what === 'printed') {
      tell.complete();
      keepFilm({ taken: dayKey() });
      // By now the `kept` of this render may be stale, so the small picture is made from the
      // newest film. Without `art` the film simply stays without one.
      after(700, () => art && keepFilm({ small: pictureOf(filmIn(newest.current), place, art) }));
    }
    // An event with nothing to say leaves the last sentence standing.
    setSays((before) => heard(event) ?? before);
  };
  const { kept, newest, keep, place, art, act, tell, stage, surface } = useToy(game, TOYS[land % TOYS.length], onEvent);
  // Builds on `newest` instead of `kept`, so that two changes between renders do not undo each
  // other.
  const keepFilm = (change: Partial<Film>) => keep(workOn(newest.current, { ...filmIn(newest.current), ...change }));
  const answer = useNightSounds(game, tell, after);
  const film = filmIn(kept);

  /** At another place a game opens anew: meanwhile it is dark. */
  const show = (next: Kept) => {
    // Has to come before `onEnd`: the next mount learns its land from the save.
    keep(next);
    setDark(true);
    after(GOES_DARK_MS, onEnd);
  };
  const next = () => {
    // With no room for another film, the shelf opens so that one can be removed first.
    if (isShelfFull(kept)) setShelf(true);
    else show(begin(kept, { ...UNEXPOSED, land: nextLand(kept.works, film.land) }));
  };
  /** A film that is taken out again is exposed a second time. */
  const takeOut = (open: number) => show({ works: kept.works.map((one, i) => (i === open ? { ...one, taken: '' } : one)), open });

  // From points of the land's picture to the window. With `left` 10 and `size` 2, an x of 100
  // lands at 210. Spots need this, while `act` gets the unscaled points.
  const toWindow = (x: number, y: number) => ({ x: place.left + x * place.size, y: place.corner + y * place.size });
  // Its place depends on the height of the window. The spot beside it aims 20 points further right
  // for each sweep, so after two sweeps at moon.x + 130.
  const moon = moonIn(place.high);
  return (
    <Stage {...stage}>
      {shared && <Shared picture={shared} title="Light Painting" tall={place.high / LAND.width} onDone={() => setShared(undefined)} />}
      <Surface {...surface} accessibilityLabel={labelFor(film)}>
        {!film.taken &&
          landOf(film).things.map(([name, x, y], n) => {
            // `found` runs in the order of the things. Until one is found its name stays secret
            // and only a direction is given, height first: a point at 286, 199 is further up, one
            // at 90, 478 on the left.
            const label = film.found[n]
              ? `Shine on ${name}`
              : `Shine into the dark, ${y < 440 ? 'further up' : x < 200 ? 'on the left' : 'on the right'}`;
            return <Spot key={name} label={label} {...toWindow(x, y)} width={56} onActivate={() => act(shineOn, x, y)} />;
          })}
        {!film.taken && (
          <Spot
            label="Draw a loop beside the moon"
            {...toWindow(moon.x + 90, moon.y + 20)}
            width={56}
            onActivate={() => act(shineOn, moon.x + 90 + 20 * film.sweeps.length, moon.y)}
          />
        )}
        {!film.taken && film.sweeps.length > 0 && (
          <Spot label="Close the shutter" {...releaseAt(place)} width={60} onActivate={() => act(closeShutter)} />
        )}
      </Surface>
      {film.taken ? (
        <Onward key={film.land} say={caption(film)} label="Next night" onPress={next} />
      ) : (
        <Line game={{ bottom: 1 - (place.bottom - 70) / place.height }}>{beginning(film, drew)}</Line>
      )}
      <View style={[styles.tools, { bottom: place.height - place.bottom + 6 }]}>
        <View>
          {!film.taken && !closed && film.sweeps.length > 0 && (
            <Tool icon="undo" label="Undo" ink="#E8E2F6" onPress={() => act(undoSweep)} />
          )}
        </View>
        <View>
          {(film.taken || !closed) && kept.works.some(({ taken }) => taken) && (
            <Tool
              icon="view-grid-outline"
              label="Photos"
              ink={film.taken && !game.dark ? '#4A3A2A' : '#E8E2F6'}
              onPress={() => setShelf(true)}
            />
          )}
        </View>
      </View>
      <Said>{says}</Said>
      <Shelf
        visible={shelf}
        shelf={kept}
        thing="photo"
        shape={LAND.width / place.high}
        picture={({ small }) => small}
        onTake={takeOut}
        onBegin={next}
        onRemove={() => show(remove(kept, UNEXPOSED))}
        onShare={() => art && setShared(pictureOf(film, place, art, SHARED_WIDTH / 2))}
        onClose={() => setShelf(false)}
      />
      {dark && <Animated.View entering={fadeIn(GOES_DARK_MS)} style={[StyleSheet.absoluteFill, styles.dark]} />}
    </Stage>
  );
}

/**
 * With `box-none` the row itself takes no touches, so a torch can still be led between the
 * buttons.
 */
const styles = StyleSheet.create({
  tools: { position: 'absolute', left: 0, right: 0, flexDirection: 'row', justifyContent: 'space-between', pointerEvents: 'box-none' },
  dark: { backgroundColor: '#050308' },
});
