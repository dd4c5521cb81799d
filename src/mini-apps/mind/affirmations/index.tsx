/*
 * Puts the affirmations screen together from the deck, auto-play and the form for own cards.
 * useDeck supplies the shown cards, the position and `change`, to which the pure functions of
 * deck.ts are handed. The id and word count of the top card go into useAutoPlay, and the resulting
 * `play` is shared by the stack, the caption and the buttons. Writing stops the play, hides the
 * buttons and opens Compose over the cards; adding a text puts it on top of the deck.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import {
  Button,
  DUR,
  enterUp,
  fadeIn,
  fadeOut,
  haptics,
  Icon,
  IconButton,
  playSound,
  radius,
  Shell,
  space,
  T,
  Tap,
  useAppTheme,
  useArea,
  useSounds,
  useTheme,
} from '@/kit';
import { Choice } from '@/kit/controls/settings';
import { useDraft } from '@/kit/memory/draft';
import { alpha, BLACK, hex, mix, parseColor } from '@/kit/numbers/colour';
import { type Surface, Tabletop } from '../Tabletop';
import { Compose } from './Compose';
import { type AffirmationTheme, THEMES } from './cards';
import { filteredBy, nameOf, reshuffled, withOwn, withoutOwn } from './deck';
import { Filters } from './Filters';
import { Stack } from './Stack';
import { wordsOf } from './setWords';
import { type AutoPlay, useAutoPlay } from './useAutoPlay';
import { type Deck, useDeck } from './useDeck';

/**
 * The second colour of each pair is also the one that the hem fades into at the bottom, starting
 * from the same colour at alpha 0.
 */
const TABLE = { light: ['#E9E2D5', '#DCD3C3'], dark: ['#1D1B19', '#131211'] };
const LINEN: Surface = {
  material: 'linen',
  scale: 0.26, // finer threads than those of a sack
  bumpiness: 0.9,
  tint: [0.98, 0.95, 0.9, 1],
  fallback: '#EAE3D6',
  edge: 'rgba(60,40,20,0.18)',
  veil: 0.5,
};
/**
 * Material, scale and bumpiness stay those of the light cloth; only colours and veil differ.
 */
const DARK_LINEN: Surface = { ...LINEN, tint: [0.2, 0.19, 0.18, 1], fallback: '#1E1C1A', edge: 'rgba(0,0,0,0.45)', veil: 0.3 };

const SOUNDS = ['card-flip', 'swoosh', 'pop', 'bell-soft', 'chime', 'select', 'sparkle'];

/** A deck of kind sentences, to swipe, to keep, to write and to have read out slowly. */
export default function Affirmations() {
  const { mode } = useAppTheme();
  useSounds(SOUNDS);
  const deck = useDeck();
  const { cards, position, filter, change } = deck;
  // Undefined when the filter shows no cards. Auto-play then gets no id and reads nothing, and the
  // buttons are disabled.
  const top = cards.at(position);
  // Words are counted by wordsOf, which piecesOf also uses to number them. The two must agree:
  // reveal runs up to this count, and the last word is fully lit just when it gets there.
  const play = useAutoPlay({ ...deck, id: top?.id, words: top ? wordsOf(top.text).length : 0 });
  const [composing, setComposing] = useState(false);
  // Closing the form only hides it and leaves the draft as it is; `add` empties it.
  const [draft, setDraft] = useDraft('affirmations', '');

  const write = () => {
    // Otherwise the timer of auto-play would go on sending cards off behind the form. Calling stop
    // when nothing plays changes nothing.
    play.stop();
    setComposing(true);
  };
  const add = (text: string) => {
    // The time becomes the id of the card. withOwn also switches the filter to "mine" and goes to
    // step 0, so the new card, put first, lies on top.
    change(withOwn(text, Date.now()));
    setDraft('');
    setComposing(false);
    playSound('chime', { volume: 0.4 });
    haptics.success();
  };

  // The position counts from 0 and the label from 1; without cards there is no label, rather than
  // "1/0".
  return (
    <Shell
      background={TABLE[mode]}
      stats={cards.length > 0 ? [{ label: nameOf(filter), value: `${position + 1}/${cards.length}` }] : []}
      actions={[{ icon: 'pencil-plus-outline', label: 'Write your own', onPress: write }]}
      help={HELP}
      settings={<Settings {...deck} />}
      keyboard
      footer={!composing && <Controls deck={deck} play={play} />}
    >
      <Tabletop light={LINEN} dark={DARK_LINEN} />
      <LinearGradient colors={[alpha(TABLE[mode][1], 0), TABLE[mode][1]]} style={styles.hem} />
      <Filters {...deck} />
      <Cards deck={deck} play={play} composing={composing} onWrite={write} />
      {composing && (
        <Compose
          draft={draft}
          onDraft={setDraft}
          mine={deck.mine}
          onAdd={add}
          onDelete={(id) => change(withoutOwn(id))}
          onClose={() => setComposing(false)}
          background={TABLE[mode]}
        />
      )}
    </Shell>
  );
}

type Parts = { deck: Deck; play: AutoPlay };

function Cards({ deck, play, composing, onWrite }: Parts & { composing: boolean; onWrite: () => void }) {
  const { width, height } = useRoom(composing);
  const w = Math.min(width - 48, 380);
  // The height follows the width at 1.32 unless the room is too low, and never falls under 120. A
  // room of 390 by 700 gives w = 342 and h = 451; with a height of 250, 108 would be left and 120
  // is used.
  const h = Math.max(120, Math.min(height - 142, 1.32 * w));
  // A room 48 wide or less leaves no width for a card, and useCardMotion divides by w.
  if (w <= 0) return null;
  return (
    <View style={styles.cards}>
      {deck.cards.length > 0 ? <Stack deck={deck} play={play} w={w} h={h} /> : <Empty {...deck} w={w} onWrite={onWrite} />}
      {play.playing && (
        <Animated.View entering={fadeIn(DUR.calm)} exiting={fadeOut()} style={styles.caption}>
          <T variant="caption" dim center numberOfLines={1} adjustsFontSizeToFit>
            Read along slowly… breathe in, breathe out.
          </T>
        </Animated.View>
      )}
    </View>
  );
}

/** The play area without the keyboard: the cards keep their size while somebody writes over them. */
function useRoom(composing: boolean) {
  const area = useArea();
  const [room, setRoom] = useState(area);
  // Setting state while rendering makes React render again at once, before the children are drawn
  // with the old size; it ends when room is the same object as area. Both conditions are needed:
  // the keyboard may still be visible just after the form has closed, and taking the area then
  // would shrink the cards.
  if (room !== area && !composing && !Keyboard.isVisible()) setRoom(area);
  return room;
}

function Empty({ filter, change, w, onWrite }: Deck & { w: number; onWrite: () => void }) {
  const theme = useTheme();
  // Any filter but "favs" gets the invitation to write, so "mine" needs no case of its own.
  const favs = filter === 'favs';
  return (
    <Animated.View entering={enterUp()} style={[styles.empty, { width: w }]}>
      <Icon name={favs ? 'heart-outline' : 'pencil-outline'} size={40} color={theme.textFaint} />
      <T variant="title" center accessibilityRole="header">
        {favs ? 'No favourites yet' : 'Nothing written yet'}
      </T>
      <T dim center>
        {favs
          ? 'Double-tap any card that speaks to you and it will be kept here.'
          : 'Write words you want to hear more often. Speak to yourself the way you would to a friend.'}
      </T>
      {favs ? (
        <Button label="Browse all cards" onPress={() => change(filteredBy('all'))} />
      ) : (
        <Button icon="pencil-outline" label="Write your own" onPress={onWrite} />
      )}
    </Animated.View>
  );
}

function Controls({ deck, play }: Parts) {
  const theme = useTheme();
  const { cards, position, favs, previous, toggleCardFavourite } = deck;
  const top = cards.at(position);
  const loved = !!top && favs.includes(top.id);
  // Spread over the three icon buttons, so that they share one size and are all off when there is
  // no top card.
  const button = { size: 52, disabled: !top };
  // Next does not step the deck itself: play.next raises flyNonce, at which the top card flies
  // out, and the step follows when it has gone. A second press during the flight shortens it.
  return (
    <View style={styles.controls}>
      <IconButton icon="undo-variant" label="Previous card" onPress={previous} {...button} />
      <IconButton
        icon={loved ? 'heart' : 'heart-outline'}
        label={loved ? 'Stop keeping this affirmation' : 'Keep this affirmation'}
        color={loved ? theme.rose : undefined}
        onPress={() => toggleCardFavourite(top?.id)}
        {...button}
      />
      <Tap
        haptic={false}
        disabled={!top}
        onPress={play.toggle}
        accessibilityRole="button"
        accessibilityLabel={play.playing ? 'Pause auto-play' : 'Start slow auto-play'}
        style={[styles.play, { backgroundColor: top ? playColour(THEMES[top.theme]) : theme.accent }]}
      >
        <Icon name={play.playing ? 'pause' : 'play'} size={30} color="#FFFFFF" />
      </Tap>
      <IconButton icon="arrow-right" label="Next card" onPress={play.next} {...button} />
    </View>
  );
}

/** The deep colour of the card, with enough ink in it for a white sign, and at night enough light for a dark table. */
const playColour = ({ colors, ink }: AffirmationTheme) => hex(mix(parseColor(colors[2]) ?? BLACK, parseColor(ink) ?? BLACK, 0.18));

/**
 * The values are places in PACE_MS of useAutoPlay. A card of ten words is read in 4.8 seconds at 0
 * and in 9.2 at 2, and then rests for 2.6 either way.
 */
const PACES = [
  { value: 0, label: 'Slow' },
  { value: 1, label: 'Slower' },
  { value: 2, label: 'Slowest' },
] as const;
const ON_OFF = [
  { value: true, label: 'On' },
  { value: false, label: 'Off' },
];

/**
 * Another pace starts the card that is being read from its first word, as the reading effect
 * depends on `speed`. The singing bowl can be switched without that.
 */
function Settings({ speed, ambient, change }: Deck) {
  return (
    <View style={styles.settings}>
      <Choice label="Auto-play pace" options={PACES} value={speed} onChange={(speed) => change((deck) => ({ ...deck, speed }))} />
      <Choice
        label="Singing bowl during auto-play"
        options={ON_OFF}
        value={ambient}
        onChange={(ambient) => change((deck) => ({ ...deck, ambient }))}
      />
      <Button
        variant="secondary"
        icon="shuffle-variant"
        label="Reshuffle the deck"
        onPress={() => {
          playSound('swoosh', { volume: 0.3 });
          // Reshuffling also goes back to all cards and to the first step, since the seed orders
          // only the unfiltered deck.
          change(reshuffled);
        }}
      />
    </View>
  );
}

const HELP = [
  'Swipe a card to either side for the next one, or use the arrows below. The left one brings back the card before.',
  'Tap a card twice, or press the heart, to keep it among your favourites.',
  'Press play and put the phone down. Each word lights up in turn, the card rests, and the next one drifts in. Breathe along. You’ll find the pace and the singing bowl in the settings.',
  'Cards that you write yourself are under “Mine” and stay on this device. Read each card twice, slowly. If one doesn’t fit today, let it go by.',
];

const styles = StyleSheet.create({
  /** The table ends as softly above the buttons as it begins. */
  hem: { position: 'absolute', left: 0, right: 0, bottom: 0, height: 48 },
  cards: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  caption: { position: 'absolute', left: space.lg, right: space.lg, bottom: 0 },
  empty: { alignItems: 'center', gap: space.md },
  controls: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-around' },
  play: {
    width: 64,
    height: 64,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.pill,
  },
  settings: { gap: space.xl },
});
