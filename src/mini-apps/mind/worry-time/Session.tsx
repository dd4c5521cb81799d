/*
 * Leads through the parked worries one card at a time until each has an answer or the user ends
 * it. An answer takes two steps: `decide` plays its sound and sends the card away, and when the
 * card has left, `commit` reports the answer, counts it and brings the next one. Between the two a
 * `busy` flag shuts out further answers. The running clock only changes what is shown; when it is
 * over, the review goes on until the user finishes. Texts of planned steps live with the caller,
 * while the order and the tally are kept here.
 */
import { useRef, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import {
  Button,
  enterUp,
  fadeIn,
  fadeOut,
  fonts,
  formatTime,
  haptics,
  Icon,
  layout,
  playSound,
  radius,
  space,
  T,
  Tap,
  useTheme,
} from '@/kit';
import { useLargeText } from '@/kit/controls/T';
import { TextField } from '@/kit/controls/TextField';
import { bottomRoom } from '@/kit/frame/insets';
import type { StepSequence } from '@/kit/time/sequence';
import { HURRIED_MS } from '@/kit/touch/gate';
import { screenChanges } from '@/kit/touch/secondTap';
import { vary } from '../chance';
import { Ring } from '../Ring';
import { Motes } from './Motes';
import { counted, NO_ANSWERS, type ParkedWorry, type ReviewDecision, type ReviewTally } from './record';
import { useWholeArea } from './useWholeArea';
import { WorryCard } from './WorryCard';

/**
 * `stepOf` and `onStep` go by the worry's id, but `onDecide` gets the worry itself. As the caller
 * keeps the texts, a half-written step is still there after going back to the choices.
 */
type SessionProps = {
  worries: readonly ParkedWorry[];
  /** The clock of the window. */
  seq: StepSequence;
  /** The step that is being written for a worry. */
  stepOf: (worry: string) => string;
  onStep: (worry: string, text: string) => void;
  /** Called once for each answer, when the card has left. */
  onDecide: (worry: ParkedWorry, decision: ReviewDecision, step: string) => void;
  /**
   * Called after the last answer or when the user ends early, with the answers counted so far.
   */
  onFinish: (tally: ReviewTally) => void;
};

/**
 * Each decision needs an entry, and `haptic` must be the name of a function on `haptics`, because
 * `decide` looks it up by that name.
 */
const SOUNDS = {
  solve: { name: 'success', volume: 0.5, haptic: 'success' },
  letgo: { name: 'wind-gust', volume: 0.45, haptic: 'soft' },
  keep: { name: 'card-place', volume: 0.55, haptic: 'light' },
} as const;

/** The worries come one at a time, the oldest first, and each gets an answer. */
export function Session({ worries, seq, stepOf, onStep, onDecide, onFinish }: SessionProps) {
  // Sorted once and then kept. If the caller takes answered worries out of `worries`, the index
  // still points to the right one here. The copy is needed because `sort` would change the
  // caller's list in place.
  const [order] = useState(() => [...worries].sort((a, b) => a.at - b.at));
  const [index, setIndex] = useState(0);
  const [tally, setTally] = useState(NO_ANSWERS);
  const [solving, setSolving] = useState(false);
  /** How many were let go; each releases a burst of its own. */
  const [burst, setBurst] = useState(0);
  // Set from the tap until the card has left; the card gets its `decision` to know how to leave.
  const [answer, setAnswer] = useState<{ decision: ReviewDecision; step: string }>();
  // A ref, since a second tap can come before the next render, when state would still show the old
  // value.
  const busy = useRef(false);
  // Minus infinity lets the first card be answered at once; only the cards that follow have to
  // wait out `HURRIED_MS`.
  const shownAt = useRef(-Infinity);

  const worry = order[index];
  // Nothing is reported or counted yet: that waits for `commit`, so the worry's text stays in
  // place while its card flies off.
  const decide = (decision: ReviewDecision, step = '') => {
    // A tap that comes this soon was meant for the worry before.
    if (busy.current || performance.now() - shownAt.current < HURRIED_MS) return;
    busy.current = true;
    const { name, volume, haptic } = SOUNDS[decision];
    playSound(name, { volume, rate: vary() });
    haptics[haptic]();
    if (decision === 'letgo') setBurst(burst + 1);
    setAnswer({ decision, step });
  };
  // Runs when the card has left, and does nothing without an answer.
  const commit = () => {
    if (!answer) return;
    const { decision, step } = answer;
    // Counted into a local value, because `setTally` shows only in the next render and the last
    // answer has to be in what `onFinish` gets.
    const next = counted(tally, decision, step);
    onDecide(worry, decision, step);
    // With three worries this is true at index 2. `busy` stays set here, so no tap can answer the
    // last worry a second time while the page closes.
    if (index + 1 === order.length) return onFinish(next);
    busy.current = false;
    // The wait of `decide` is measured from here, the moment the next card is brought in.
    shownAt.current = performance.now();
    setAnswer(undefined);
    setTally(next);
    setSolving(false);
    setIndex(index + 1);
  };

  const openSteps = (open: boolean) => {
    screenChanges();
    setSolving(open);
  };
  const theme = useTheme();
  const scroll = useRef<ScrollView>(null);
  /** The step's field and its buttons stand at the end of the page, and the keyboard leaves little of it. */
  const showSteps = () => {
    if (solving) scroll.current?.scrollToEnd();
  };
  const { bottom } = useSafeAreaInsets();
  // The height of the whole area rather than of what a keyboard leaves, so the page's top padding
  // doesn't jump while a step is typed. At 800 points it is (800 - 620) / 3 = 60; at 620 and below
  // `space.sm` is left.
  const { height } = useWholeArea();
  const large = useLargeText();
  // The card is keyed by the worry's id, so each worry gets a newly mounted one and no trace of
  // the last card's leaving. Ending is ignored while a card leaves: its answer isn't in the tally
  // yet and would be lost.
  return (
    <>
      <ScrollView
        ref={scroll}
        onLayout={showSteps}
        onContentSizeChange={showSteps}
        keyboardShouldPersistTaps="handled"
        showsVerticalScrollIndicator={false}
        contentContainerStyle={[styles.page, large && styles.close, { paddingTop: Math.max(space.sm, (height - 620) / 3) }]}
      >
        <Clock seq={seq} remaining={order.length - index} />
        <View accessibilityLiveRegion="polite" style={styles.told}>
          {seq.finished && <TimeUp />}
          <View>
            <WorryCard key={worry.id} worry={worry} follows={index > 0} decision={answer?.decision} onLeft={commit} />
            {burst > 0 && <Motes key={burst} seed={burst} />}
          </View>
        </View>
        {solving ? (
          <StepPanel
            text={stepOf(worry.id)}
            onChange={(text) => onStep(worry.id, text)}
            onBack={() => openSteps(false)}
            onSave={() => decide('solve', stepOf(worry.id).trim())}
          />
        ) : (
          <Choices onSolve={() => openSteps(true)} onDecide={decide} />
        )}
      </ScrollView>
      <Button
        variant="ghost"
        color={theme.text}
        icon="close"
        label={seq.finished ? 'Put the rest back' : 'End worry time'}
        onPress={() => busy.current || onFinish(tally)}
        style={[styles.end, { marginBottom: bottomRoom(bottom) }]}
      />
    </>
  );
}

const EMBERS = ['#E8B48A', '#D98866', '#C8664A', '#E8B48A'];

/**
 * `remaining` includes the worry on show, so it reads 1 for the last. The ring takes 0.24 of the
 * height, 144 at 600 points, and stops growing at 170, from about 708 on. Once finished, the time
 * is set to 0 rather than read from the sequence.
 */
function Clock({ seq, remaining }: { seq: StepSequence; remaining: number }) {
  const theme = useTheme();
  const { height } = useWholeArea();
  return (
    <View style={[styles.face, { backgroundColor: theme.surface }]}>
      <Ring progress={seq.progress} size={Math.min(170, 0.24 * height)} stroke={9} colors={EMBERS} track={theme.surface3}>
        <T variant="label">{seq.finished ? 'Time’s up' : 'Worry time'}</T>
        <T variant="display" style={styles.time}>
          {formatTime(seq.finished ? 0 : seq.left)}
        </T>
        <T variant="caption" dim>
          {remaining} to review
        </T>
      </Ring>
    </View>
  );
}

/**
 * Only a notice: the choices below keep working, and the button at the foot changes its label to
 * match.
 */
function TimeUp() {
  const theme = useTheme();
  return (
    <Animated.View entering={enterUp()} style={[styles.banner, { backgroundColor: theme.surface }]}>
      <View style={[styles.notice, { backgroundColor: theme.accentSoft }]}>
        <Icon name="bell-outline" size={18} color={theme.accent} />
        <T variant="caption" style={styles.fill}>
          Your worry window is over. You can finish this one, or put the rest back for tomorrow.
        </T>
      </View>
    </Animated.View>
  );
}

type StepPanelProps = { text: string; onChange: (text: string) => void; onBack: () => void; onSave: () => void };

const LONGEST_STEP = 160;

/**
 * Return key and button both save, and `decide` lets only the first of them through. An empty
 * field can be saved too: the worry then counts as solved with an empty step. The panel stays open
 * until the card has left, since `commit` is what closes it.
 */
function StepPanel({ text, onChange, onBack, onSave }: StepPanelProps) {
  const theme = useTheme();
  return (
    <Animated.View entering={enterUp()} exiting={fadeOut()} style={[styles.panel, { backgroundColor: theme.surface }]}>
      <View>
        <T variant="bodyStrong">What is one small next step?</T>
        <T variant="caption" dim>
          Keep it tiny and doable, like “email Sam on Monday” or “look up the bus times”.
        </T>
      </View>
      <TextField
        autoFocus
        label="My next step"
        value={text}
        onChangeText={onChange}
        placeholder="My next step…"
        maxLength={LONGEST_STEP}
        returnKeyType="done"
        onSubmitEditing={onSave}
        style={[styles.field, { borderColor: theme.lineStrong }]}
      />
      <View style={styles.buttons}>
        <Button variant="ghost" color={theme.text} label="Back" onPress={onBack} />
        <Button icon="check" label="Save step" onPress={onSave} style={styles.fill} />
      </View>
    </Animated.View>
  );
}

/**
 * The decisions are also the keys of `SOUNDS`. "Solve it" alone doesn't answer at once: it opens
 * the panel, and the answer is given when the step is saved.
 */
const CHOICES = [
  { decision: 'solve', label: 'Solve it', hint: 'I can do something', icon: 'lightbulb-on-outline' },
  { decision: 'letgo', label: 'Let it go', hint: 'Out of my hands', icon: 'feather' },
  { decision: 'keep', label: 'Still matters', hint: 'Revisit tomorrow', icon: 'bookmark-outline' },
] as const;

/**
 * With large text the tiles become full-width rows, icon beside words, as three columns would be
 * too narrow for them.
 */
function Choices({ onSolve, onDecide }: { onSolve: () => void; onDecide: (decision: ReviewDecision) => void }) {
  const theme = useTheme();
  const large = useLargeText();
  return (
    <Animated.View entering={fadeIn()} style={styles.choices}>
      <T variant="label" center>
        Is this something you can act on?
      </T>
      <View style={[styles.tiles, large && styles.stacked]}>
        {CHOICES.map(({ decision, label, hint, icon }) => (
          <Tap
            key={decision}
            onPress={() => (decision === 'solve' ? onSolve() : onDecide(decision))}
            accessibilityRole="button"
            accessibilityLabel={`${label}: ${hint}`}
            style={[styles.tile, large ? styles.row : styles.fill, { backgroundColor: theme.surface }]}
          >
            <Icon name={icon} size={22} color={theme.textDim} />
            <View>
              <T size={13} center={!large} style={styles.choice}>
                {label}
              </T>
              <T size={12} faint center={!large}>
                {hint}
              </T>
            </View>
          </Tap>
        ))}
      </View>
    </Animated.View>
  );
}

/**
 * `row` comes after `tile` in the list of styles and so wins: it lowers the least height from 112
 * to 48 and sets the content side by side. `fill` shares the width equally and is left out there,
 * as in a column it would stretch the height.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  page: { alignItems: 'center', paddingHorizontal: layout.gutter, paddingBottom: space.md, gap: space.lg },
  close: { gap: space.sm }, // all three answers in view
  face: { borderRadius: radius.pill, boxShadow: '2px 6px 14px rgba(20,10,0,0.3)' },
  time: { fontVariant: ['tabular-nums'] },
  banner: { borderRadius: radius.md },
  notice: { flexDirection: 'row', alignItems: 'center', gap: space.sm, padding: space.md, borderRadius: radius.md },
  told: { alignSelf: 'stretch', gap: space.lg },
  panel: { alignSelf: 'stretch', gap: space.md, padding: space.lg, borderRadius: radius.md },
  field: { minHeight: 46, paddingHorizontal: space.md, borderWidth: 1, borderRadius: radius.sm },
  buttons: { flexDirection: 'row', alignItems: 'center', gap: space.lg },
  choices: { alignSelf: 'stretch', gap: space.sm },
  tiles: { flexDirection: 'row', gap: space.sm },
  stacked: { flexDirection: 'column' },
  tile: {
    minHeight: 112,
    padding: space.sm,
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.xs,
    borderRadius: radius.md,
    boxShadow: '2px 6px 12px rgba(20,10,0,0.2)',
  },
  row: {
    minHeight: 48,
    paddingVertical: space.xs,
    flexDirection: 'row',
    justifyContent: 'flex-start',
    gap: space.lg,
    paddingHorizontal: space.lg,
  },
  end: { alignSelf: 'center' },
  choice: { fontFamily: fonts.semibold },
});
