import { Picture } from '@shopify/react-native-skia';
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { Button, DUR, EASE_OUT, fadeIn, fadeOut, fonts, ResultSheet, Shell, space, T, Tap, useArea, useJournal, useTheme } from '@/kit';
import { Backdrop } from '@/kit/canvas/Backdrop';
import { useTouches } from '@/kit/canvas/touches';
import { PrivacyNote } from '../PrivacyNote';
import { TOUCHES } from './burn';
import { HELP } from './data';
import { placeSheet } from './sheet';
import { Table } from './Table';
import { type BurnState, type Stage, useBurn } from './useBurn';
import { BlankPaper, Writing } from './Writing';

const NIGHT = ['#2A221E', '#141010'];

/** A worry is written on paper, lit, and burns away. */
export default function WorryBurn() {
  const burn = useBurn();
  const { stage, text, setText, restart } = burn;
  const writing = stage.at === 'write';
  return (
    <Shell keyboard background={NIGHT} help={HELP} onRestart={writing ? undefined : restart} footer={<Foot {...burn} />}>
      <Table ashes={stage.at === 'done' || (stage.at === 'burn' && stage.lit)} />
      {writing ? <Writing text={text} onChange={setText} /> : <Fire {...burn} />}
      <Hint stage={stage} />
      <LetGo {...burn} />
    </Shell>
  );
}

function Fire({ stage, picture, world, laid, lightMiddle }: BurnState) {
  const gesture = useTouches(world, TOUCHES);
  const [there, setThere] = useState(false);
  const [shown, setShown] = useState(false);
  if (there && laid && !shown) setShown(true); // for good: in a window of another size it is painted anew
  const burning = stage.at === 'burn';
  return (
    <>
      {there && (
        <Backdrop>
          <Picture picture={picture} />
        </Backdrop>
      )}
      {burning && !shown && <Gliding onThere={setThere} />}
      {burning && (
        <GestureDetector gesture={gesture}>
          <View style={StyleSheet.absoluteFill}>
            <Tap
              scaleTo={1}
              haptic={false}
              // A finger has lit it already, where it came down. A press without a place is that of a screen reader or a key.
              onPress={({ nativeEvent: { pageX, pageY } }) => pageX || pageY || lightMiddle()}
              accessibilityRole="button"
              accessibilityLabel={`Paper with your worry${stage.lit ? `, ${stage.pct}% burned` : ''}. Press and hold to burn it.`}
              style={StyleSheet.absoluteFill}
            />
          </View>
        </GestureDetector>
      )}
    </>
  );
}

/** The paper on its way to the middle of the table. It stays until the one that burns lies under it. */
function Gliding({ onThere }: { onThere: (there: true) => void }) {
  const area = useArea();
  const sheet = placeSheet(area, false);
  const from = placeSheet(area, true).y - sheet.y;
  const way = useSharedValue(0);
  useEffect(() => {
    way.value = withTiming(1, { duration: DUR.sheet, easing: EASE_OUT }, (finished) => {
      if (finished) scheduleOnRN(onThere, true);
    });
  }, [way, onThere]);
  const gliding = useAnimatedStyle(() => ({ transform: [{ translateY: (1 - way.value) * from }] }));
  return (
    <Animated.View exiting={fadeOut(DUR.enter).delay(DUR.press)} style={[styles.gliding, gliding]}>
      <BlankPaper sheet={sheet} />
    </Animated.View>
  );
}

function hintOf(stage: Stage) {
  if (stage.at === 'write') return undefined;
  if (stage.at === 'done') return 'It is only ash now.';
  if (!stage.lit) return 'Press and hold the paper to light it';
  return stage.held ? 'Let it burn…' : 'Hold again to fan the flame';
}

function Hint({ stage }: { stage: Stage }) {
  const area = useArea();
  const hint = hintOf(stage);
  const done = stage.at === 'done';
  // Above the paper it grows upwards, in however many lines.
  const place = done ? { top: 0.42 * area.height } : { bottom: area.height - placeSheet(area, false).y + 12 };
  return (
    // Always there: a screen reader speaks only what changes in it.
    <View accessibilityLiveRegion="polite" style={[styles.hints, place]}>
      {hint && (
        <Animated.View
          key={hint}
          entering={fadeIn(done ? DUR.calm : DUR.enter, stage.at === 'burn' && !stage.lit ? DUR.swap : 0)}
          exiting={fadeOut()}
          style={[styles.hint, !done && styles.upwards]}
        >
          <T center color="rgba(255,236,220,0.85)" style={done ? styles.last : styles.semibold}>
            {hint}
          </T>
        </Animated.View>
      )}
    </View>
  );
}

/** As high in every stage of the fire, so that nothing on the table moves. */
function Foot({ stage, text, ready, edit, restart }: BurnState) {
  if (stage.at === 'write') {
    return (
      <View style={styles.foot}>
        <Button size="lg" full icon="fire" label="I'm ready to let it go" waits={!text.trim()} onPress={ready} />
        <Footnote />
      </View>
    );
  }
  return (
    <View style={styles.low}>
      {stage.at === 'burn' && !stage.lit && <Button variant="ghost" icon="pencil-outline" label="Edit the note" onPress={edit} />}
      {stage.at === 'done' && <Button size="lg" full variant="secondary" icon="fire" label="Burn another worry" onPress={restart} />}
    </View>
  );
}

const Footnote = () => <PrivacyNote text="Never saved — it burns with the paper" color={useTheme().textDim} />;

function LetGo({ letGo, closeLetGo, restart }: BurnState) {
  const burned = useJournal((s) => s.released.filter(({ method }) => method === 'burn').length);
  return (
    <ResultSheet
      visible={letGo}
      title="Let go"
      subtitle="Whatever it was, you don't have to hold it so tightly now. If it comes back, you can always write it down again."
      stats={[{ label: 'Worries burned', value: burned }]}
      primary={{ label: 'Burn another', icon: 'fire', onPress: restart }}
      secondary={{ label: 'Stay a moment', onPress: closeLetGo }}
      onClose={closeLetGo}
    />
  );
}

const styles = StyleSheet.create({
  gliding: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
  hints: { position: 'absolute', left: space.xl, right: space.xl, pointerEvents: 'none' },
  hint: { position: 'absolute', left: 0, right: 0 },
  upwards: { bottom: 0 },
  semibold: { fontFamily: fonts.semibold },
  last: { fontFamily: fonts.displayItalic, fontSize: 24, lineHeight: 32 },
  foot: { gap: space.md },
  low: { minHeight: 52, alignItems: 'center', justifyContent: 'center' },
});
