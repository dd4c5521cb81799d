/*
 * Runs the quiz: a start page with past figures, then one thought at a time with its answer
 * options, then a results sheet. Two pieces of state in the top component decide what shows: a
 * running round replaces the start page, and a result opens the sheet over it. The views below
 * hold no quiz state; they draw what they are given and report taps through callbacks. Each
 * counted answer goes into the saved record at once, while the best score and number of rounds
 * change only after the last thought, so an abandoned round keeps its answers but does not count
 * as a round.
 */
import { memo, useMemo, useRef, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import Svg, { Path } from 'react-native-svg';
import {
  Button,
  enterUp,
  fonts,
  haptics,
  Icon,
  playSound,
  ResultSheet,
  radius,
  SkinContext,
  space,
  stagger,
  T,
  Tap,
  useStats,
  useTheme,
} from '@/kit';
import { useLargeText } from '@/kit/controls/T';
import { useScreenBottomPad } from '@/kit/frame/insets';
import { screenChanges } from '@/kit/touch/secondTap';
import { vary } from '../chance';
import { ahead, Stock, trapColour } from './faces';
import { answered, booked, dealRound, QUESTIONS, type QuizResult, type QuizRound, seenInCycle } from './quiz';
import type { ReframeRecord, TabProps } from './record';
import { BY_ID, DISTORTIONS, EXAMPLES, type ThinkingTrap } from './traps';

/** Rounds of ten everyday thoughts: which trap is behind each? */
export function Quiz({ save, setSave, onReview }: TabProps & { onReview: () => void }) {
  // Undefined means that no round is running, and the start page shows. Handlers replace the
  // object and don't change it in place, so React sees each step.
  const [round, setRound] = useState<QuizRound>();
  // Undefined keeps the sheet closed. It is set in the same step that ends the round, so the start
  // page is already back beneath the sheet.
  const [result, setResult] = useState<QuizResult>();

  // Serves both the start page and the sheet's "New round" button, which is why it also clears the
  // old result: without that the sheet would stay over the first thought.
  const startRound = () => {
    screenChanges(); // a double tap must not answer the first thought
    // The updater works on the latest record, while the deal on the next line reads the one from
    // this render. Both pass through seenInCycle, so the stored list and the dealt round start
    // from the same base.
    setSave((latest) => ({ ...latest, seen: seenInCycle(latest) }));
    setRound(dealRound(seenInCycle(save)));
    setResult(undefined);
    playSound('shuffle', { volume: 0.5 });
  };

  // Only the first pick of a thought counts. Once picked is set, later calls return before any
  // sound, haptic or booking, so a thought can't enter the accuracy figures twice.
  const answer = (id: string) => {
    if (!round || round.picked) return;
    screenChanges();
    // A question holds just an index into EXAMPLES; the id of the right trap is looked up there as
    // d.
    const { ex } = round.qs[round.at];
    const right = EXAMPLES[ex].d === id;
    if (right) {
      playSound('success', { volume: 0.55, rate: vary() });
      haptics.success();
    } else {
      playSound('error-soft', { volume: 0.4 });
      haptics.soft();
    }
    // The round on screen and the saved record move separately: answered gives the next round
    // state, and booked gets the example's index and whether the pick was right. Both need the
    // index read above, before the round is replaced.
    setRound(answered(round, id));
    setSave((latest) => booked(latest, ex, right));
  };

  // Moves to the next thought, or closes the round after the last one. In a round of ten, at 8
  // gives 9 < 10 and moves on; at 9 gives 10 < 10, which is false, and the results follow.
  const nextThought = () => {
    if (!round) return;
    screenChanges();
    if (round.at + 1 < round.qs.length) {
      playSound('card-place', { volume: 0.45 });
      // The position and the pick must change together. If picked stayed set, the next thought
      // would appear already answered and the guard in answer would ignore every tap on it.
      setRound({ ...round, at: round.at + 1, picked: undefined });
      return;
    }
    const { correct, bestStreak } = round;
    // Math.max keeps a weaker round from lowering the best: with 7 stored, a round of 5 leaves 7
    // and still adds one to the rounds.
    setSave((latest) => ({ ...latest, best: Math.max(latest.best, correct), rounds: latest.rounds + 1 }));
    // The store is reached through getState because this is an event handler; the component needs
    // no subscription to it. Every finished round is submitted, not just the records.
    useStats.getState().submitBest('reframe-cards', correct);
    // Here save is still the record of this render, from before the update above, so the score is
    // compared with the old best. An equal score is no record: with a best of 7, only 8 or more
    // sets newBest.
    setResult({ correct, bestStreak, newBest: correct > save.best });
    setRound(undefined);
  };

  // Clears the result alone. The round is already gone by then, so the start page is what remains.
  const closeResult = () => setResult(undefined);
  return (
    <>
      {round ? <Question round={round} onAnswer={answer} onNext={nextThought} /> : <Start save={save} onStart={startRound} />}
      <Score
        result={result}
        onAgain={startRound}
        onClose={closeResult}
        onReview={() => {
          closeResult();
          onReview();
        }}
      />
    </>
  );
}

/** Cut from the same stock as the cards to learn. */
const HERO = { colors: ['#F1E8D6', '#DCCDB0'], ink: '#4A3922' } as const;

function Start({ save, onStart }: { save: ReframeRecord; onStart: () => void }) {
  const theme = useTheme();
  // Only the start button sits inside the provider that gets this copy, so white as onAccent
  // doesn't reach the rest of the page. The memo keeps the same object until the theme changes; a
  // new one on each render would make every reader of the context render again.
  const lit = useMemo(() => ({ ...theme, onAccent: '#FFFFFF' }), [theme]);
  const bottom = useScreenBottomPad();
  // The paper needs its size in numbers, known only after layout. Until then it is 0 by 0, Stock
  // draws nothing, and the hero's plain background colour fills in.
  const [card, setCard] = useState({ w: 0, h: 0 });
  return (
    <ScrollView showsVerticalScrollIndicator={false} contentContainerStyle={[styles.page, { paddingBottom: bottom }]}>
      <Animated.View entering={enterUp()}>
        <View
          onLayout={({ nativeEvent }) => setCard({ w: nativeEvent.layout.width, h: nativeEvent.layout.height })}
          style={[styles.hero, { backgroundColor: HERO.colors[0] }]}
        >
          <Stock {...card} {...HERO} seed={4.1} />
          <Icon name="head-lightbulb-outline" size={38} color={HERO.ink} />
          <T variant="title" center color={HERO.ink} accessibilityRole="header">
            Spot the thinking trap
          </T>
          <T center color={HERO.ink}>
            Read a thought, pick the thinking trap behind it, then see a kinder, more balanced way to think it. No timer, no pressure.
          </T>
          <SkinContext value={lit}>
            <Button icon="play" label="Start a round" color={HERO.ink} onPress={onStart} style={styles.start} />
          </SkinContext>
        </View>
      </Animated.View>
      <View style={styles.tiles}>
        <Tile figure={`${save.seen.length}/${EXAMPLES.length}`} label="Thoughts seen" />
        <Tile figure={String(save.rounds)} label="Rounds" />
        <Tile figure={`${save.best}/${QUESTIONS}`} label="Best" />
      </View>
      <T variant="label" dim accessibilityRole="header">
        Your accuracy by trap
      </T>
      {DISTORTIONS.map((trap, i) => (
        <Animated.View key={trap.id} entering={stagger(i)}>
          <Accuracy trap={trap} acc={save.acc[trap.id]} />
        </Animated.View>
      ))}
    </ScrollView>
  );
}

/**
 * Read out as one element, label first: "Best 7/10" and not a bare figure followed by a separate
 * caption.
 */
function Tile({ figure, label }: { figure: string; label: string }) {
  const theme = useTheme();
  return (
    <View accessible accessibilityLabel={`${label} ${figure}`} style={[styles.tile, { backgroundColor: theme.surface }]}>
      <T variant="title" numberOfLines={1} adjustsFontSizeToFit>
        {figure}
      </T>
      <T variant="caption" dim center>
        {label}
      </T>
    </View>
  );
}

/** Cards are turned while this list is out of sight: it must not slow them down. */
const Accuracy = memo(function Accuracy({ trap, acc }: { trap: ThinkingTrap; acc?: readonly [number, number] }) {
  // The memo around this compares acc by reference, so a row is skipped only while the record
  // keeps the same pair for its trap. Building new pairs for untouched traps would render the
  // whole list on each save.
  const theme = useTheme();
  const color = trapColour(trap, theme);
  // A trap without answers has no entry. It falls back to a total of 0, which hides the bar and so
  // avoids dividing by zero; the text shows a dash. With 2 right of 3, the bar is 67% wide.
  const [right, total] = acc ?? [0, 0];
  return (
    <View
      accessible
      accessibilityLabel={`${trap.name}, ${acc ? `${right} of ${total} right` : 'not asked yet'}`}
      style={[styles.accuracy, { backgroundColor: theme.surface }]}
    >
      <View style={styles.accuracyLine}>
        <Icon name={trap.icon} size={18} color={color} />
        <T variant="label" style={styles.grow}>
          {trap.name}
        </T>
        <T variant="label" dim>
          {acc ? `${right}/${total}` : '–'}
        </T>
      </View>
      {total > 0 && (
        <View style={[styles.bar, { backgroundColor: theme.surface3 }]}>
          <View style={[styles.filled, { width: `${Math.round((100 * right) / total)}%`, backgroundColor: color }]} />
        </View>
      )}
    </View>
  );
});

type QuestionProps = { round: QuizRound; onAnswer: (id: string) => void; onNext: () => void };

/**
 * Everything here follows from the round: no pick means open options, a pick means marked options
 * and the reveal below. Keys with the position in them remount the bubble and the options for each
 * new thought, so their entering animations play again.
 */
function Question({ round: { qs, at, picked }, onAnswer, onNext }: QuestionProps) {
  // Lets the size handler scroll down when the reveal makes the content taller. While nothing is
  // picked it does nothing, so a new thought doesn't jump to its end.
  const scroll = useRef<ScrollView>(null);
  const bottom = useScreenBottomPad();
  const { ex, opts } = qs[at];
  const { thought, d } = EXAMPLES[ex];
  // The right trap is tested before the pick, so a correct pick shows as right. If the answer is A
  // and B was picked, A is right, B is wrong and the others are dim; if A was picked, no option is
  // wrong.
  const stateOf = (id: string) => (!picked ? 'idle' : id === d ? 'right' : id === picked ? 'wrong' : 'dim');
  return (
    <ScrollView
      ref={scroll}
      showsVerticalScrollIndicator={false}
      contentContainerStyle={[styles.page, { paddingBottom: bottom }]}
      // On a small phone the answer appears below the edge.
      onContentSizeChange={() => picked && scroll.current?.scrollToEnd()}
    >
      <Steps count={qs.length} at={at} />
      <Animated.View key={`thought ${at}`} entering={enterUp()}>
        <Bubble label={`Thought ${at + 1} of ${qs.length}`} thought={thought} />
      </Animated.View>
      <T variant="bodyStrong">Which thinking trap is this?</T>
      <View key={`options ${at}`} style={styles.options}>
        {opts.map((id, i) => {
          // Only idle options get a handler, so after a pick the cards stay in place but tapping
          // them does nothing.
          const state = stateOf(id);
          return <Option key={id} d={BY_ID[id]} i={i} state={state} onPress={state === 'idle' ? () => onAnswer(id) : undefined} />;
        })}
      </View>
      {picked && <Reveal ex={ex} right={picked === d} last={at + 1 === qs.length} onNext={onNext} />}
    </ScrollView>
  );
}

/**
 * At position 3 of 10, three segments have the accent colour, the fourth is the current one and
 * six are still ahead. Hidden from screen readers because the bubble's label already says "Thought
 * 4 of 10".
 */
function Steps({ count, at }: { count: number; at: number }) {
  const theme = useTheme();
  return (
    <View aria-hidden style={styles.steps}>
      {Array.from({ length: count }, (_, i) => (
        <View
          // biome-ignore lint/suspicious/noArrayIndexKey: the segments are alike and never change their places
          key={i}
          style={[styles.step, { backgroundColor: i < at ? theme.accent : i === at ? theme.textDim : ahead(theme) }]}
        />
      ))}
    </View>
  );
}

/**
 * The tail is two paths. The first fills the shape and, pulled up by 2, covers the bubble's lower
 * border where they meet; the second strokes only the sides, leaving the top open. Stroking the
 * closed shape would draw a line between bubble and tail. The live region lets a new thought be
 * announced.
 */
function Bubble({ label, thought }: { label: string; thought: string }) {
  const theme = useTheme();
  return (
    <View accessible accessibilityLiveRegion="polite">
      <View style={[styles.bubble, { backgroundColor: theme.surface, borderColor: theme.line }]}>
        <T variant="label" faint>
          {label}
        </T>
        <T variant="quote" size={20}>
          “{thought}”
        </T>
      </View>
      <Svg width={40} height={18} style={styles.tail}>
        <Path d="M8 0 V2 C8 9 6 14 1 17 C14 16 25 11 29 2 V0 Z" fill={theme.surface} />
        <Path d="M8 2 C8 9 6 14 1 17 C14 16 25 11 29 2" fill="none" stroke={theme.line} />
      </Svg>
    </View>
  );
}

type OptionState = 'idle' | 'right' | 'wrong' | 'dim';

/**
 * Without onPress the card still renders as a button; the optional call inside Tap simply does
 * nothing. With large text, each option takes a full row and may be lower.
 */
function Option({ d, state, onPress, i }: { d: ThinkingTrap; state: OptionState; onPress?: () => void; i: number }) {
  const theme = useTheme();
  const large = useLargeText();
  // Shared by idle and dim: a dimmed option keeps its own icon and colours, and only the wrapper's
  // opacity fades it.
  const plain = { backgroundColor: theme.surface, borderColor: theme.line, icon: d.icon, color: trapColour(d, theme) };
  // Icon and colour are taken out for the Icon element, so card holds just the background and
  // border and can go straight into the style list, last, where it wins.
  const { icon, color, ...card } = {
    idle: plain,
    dim: plain,
    right: { backgroundColor: 'rgba(110,170,110,0.2)', borderColor: theme.success, icon: 'check', color: theme.success },
    wrong: { backgroundColor: 'rgba(210,110,100,0.18)', borderColor: theme.rose, icon: 'close', color: theme.rose },
  }[state];
  // A name with a space may wrap to two lines. A single word gets one line and shrinks to fit,
  // since a second line could only split it.
  return (
    <Animated.View entering={stagger(i)} style={[styles.option, large && styles.wholeRow, state === 'dim' && styles.dim]}>
      <Tap
        onPress={() => onPress?.()}
        accessibilityRole="button"
        accessibilityLabel={d.name}
        accessibilityState={{ selected: state === 'right' || state === 'wrong' }}
        style={[styles.optionCard, large && styles.low, theme.mode === 'dark' ? styles.onDark : styles.onLight, card]}
      >
        <Icon name={icon} size={20} color={color} />
        <T size={13} numberOfLines={d.name.includes(' ') ? 2 : 1} adjustsFontSizeToFit style={styles.optionName}>
          {d.name}
        </T>
      </Tap>
    </Animated.View>
  );
}

/**
 * Appears after right and wrong picks alike, with the explanation and balanced thought in both
 * cases; a miss changes the icon, border and heading. The last flag affects only the button's
 * label: whether the round ends is decided in nextThought.
 */
function Reveal({ ex, right, last, onNext }: { ex: number; right: boolean; last: boolean; onNext: () => void }) {
  const theme = useTheme();
  const { d, balanced } = EXAMPLES[ex];
  const { name, what } = BY_ID[d];
  return (
    <Animated.View
      entering={enterUp()}
      style={[styles.reveal, { backgroundColor: theme.surface, borderColor: right ? theme.success : theme.line }]}
    >
      <View accessibilityLiveRegion="polite" style={styles.revealed}>
        <View style={styles.verdict}>
          <Icon name={right ? 'check-circle-outline' : 'lightbulb-on-outline'} color={right ? theme.success : theme.accent} />
          <T variant="heading" style={styles.grow}>
            {right ? 'Nicely spotted' : `This one leans toward ${name}`}
          </T>
        </View>
        <T variant="caption" dim>
          {what}
        </T>
        <View style={[styles.balanced, { backgroundColor: theme.accentSoft }]}>
          <T variant="label" color={theme.accent}>
            A balanced thought
          </T>
          <T style={styles.balancedText}>{balanced}</T>
        </View>
      </View>
      <Button full iconRight="arrow-right" label={last ? 'See results' : 'Next thought'} onPress={onNext} />
    </Animated.View>
  );
}

type ScoreProps = { result?: QuizResult; onAgain: () => void; onReview: () => void; onClose: () => void };

/**
 * Tested from the top down: 8 and more is "Sharp eye!", 5 to 7 "Nicely done", 4 and less "Good
 * practice". These limits are plain counts and don't follow QUESTIONS, so another round length
 * needs other limits.
 */
const praise = (correct: number) => (correct >= 8 ? 'Sharp eye!' : correct >= 5 ? 'Nicely done' : 'Good practice');

/**
 * Stays mounted and is shown or hidden through visible, so it needs stand-by values while there is
 * no result. Visibility depends on the object, not the score: a round with 0 correct still opens
 * the sheet.
 */
function Score({ result, onAgain, onReview, onClose }: ScoreProps) {
  const { correct, bestStreak, newBest } = result ?? { correct: 0, bestStreak: 0, newBest: false };
  return (
    <ResultSheet
      visible={!!result}
      title={praise(correct)}
      subtitle={`You spotted ${correct} of ${QUESTIONS} thinking traps.`}
      newBest={newBest}
      stats={[
        { label: 'Correct', value: `${correct}/${QUESTIONS}` },
        { label: 'Best streak', value: bestStreak },
      ]}
      primary={{ label: 'New round', icon: 'refresh', onPress: onAgain }}
      secondary={{ label: 'Review cards', icon: 'cards-outline', onPress: onReview }}
      onClose={onClose}
    />
  );
}

/**
 * Two options of 48.5% leave 3% between them, set by space-between; only the row gap is given. In
 * Option, wholeRow comes after option in the list and so overrides its width.
 */
const styles = StyleSheet.create({
  grow: { flex: 1 },
  page: { paddingHorizontal: space.xl, paddingTop: space.lg, gap: space.md },
  hero: {
    alignItems: 'center',
    gap: space.sm,
    paddingVertical: 40, // clear of the printed frame
    paddingHorizontal: space.xxl,
    borderRadius: radius.lg,
    overflow: 'hidden',
    boxShadow: '0 8px 20px rgba(40,22,6,0.28)',
  },
  start: { marginTop: space.sm },
  tiles: { flexDirection: 'row', gap: space.sm },
  tile: { flex: 1, alignItems: 'center', paddingVertical: space.md, paddingHorizontal: space.xs, borderRadius: radius.md },
  accuracy: { gap: space.sm, padding: space.md, borderRadius: radius.md },
  accuracyLine: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  bar: { height: 6, borderRadius: 3, overflow: 'hidden' },
  filled: { height: 6, borderRadius: 3, opacity: 0.8 },
  steps: { flexDirection: 'row', gap: 4 },
  step: { flex: 1, height: 5, borderRadius: 3 },
  bubble: { gap: space.xs, padding: space.lg, borderWidth: 1, borderRadius: radius.lg },
  tail: { marginLeft: 28, marginTop: -2 },
  options: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', rowGap: space.sm },
  option: { width: '48.5%' },
  optionCard: {
    flex: 1,
    minHeight: 64,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    padding: 10,
    borderWidth: 1.5,
    borderRadius: radius.md,
  },
  wholeRow: { width: '100%' }, // the longest names are one word
  low: { minHeight: 48 },
  optionName: { flex: 1, fontFamily: fonts.bold },
  dim: { opacity: 0.5 },
  onLight: { boxShadow: '0 2px 6px rgba(0,0,0,0.1)' },
  onDark: { boxShadow: '0 2px 6px rgba(0,0,0,0.4)' },
  reveal: { gap: space.md, padding: space.lg, borderWidth: 1, borderRadius: radius.lg },
  revealed: { gap: space.sm },
  verdict: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  balanced: { gap: space.xs, padding: space.md, borderRadius: radius.md },
  balancedText: { fontFamily: fonts.semibold },
});
