/*
 * Offers the way into the questions and a look back at the last result. The number of answers
 * decides the buttons: with none there is a single fresh start, otherwise one can continue or
 * start over. `begin` gets false only for continuing, and every press goes through the same
 * unhurried wrapper. The last check with its chart appears only if there is one, and the parts
 * enter one after the other, 60 apart.
 */
import { Image } from 'expo-image';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { artPictures } from '@/generated/pictures';
import { Button, DUR, enterUp, fadeIn, space, T, useArea } from '@/kit';
import type { StressCheckEntry } from '@/kit/memory/journal';
import { useUnhurriedPress } from '@/kit/touch/unhurried';
import { Card, Column, Disclaimer, useCardWidth } from './column';
import { HistoryChart } from './HistoryChart';
import { bandOf, ITEMS } from './scale';
import type { StressState } from './useStressCheck';

/** What it is, the way in, and how it was the last time. */
export function Intro({ answered, begin, checks }: StressState & { checks: readonly StressCheckEntry[] }) {
  const unhurried = useUnhurriedPress();
  // The picture takes half the width of the area, up to 200: an area of 360 gives 180, and from
  // 400 on it stays at 200. useArea is called within the props, which is allowed because no
  // condition stands before it.
  return (
    <Column>
      <Cairn size={Math.min(200, useArea().width / 2)} />
      <Animated.View entering={enterUp(60)} style={styles.words}>
        <T variant="display" center accessibilityRole="header">
          How has this month felt?
        </T>
        <T dim center>
          Ten questions about the last four weeks. There are no right answers — go with your first instinct. About two minutes.
        </T>
      </Animated.View>
      <Animated.View entering={enterUp(120)} style={styles.buttons}>
        {answered > 0 ? (
          <>
            <Button label={`Continue (${answered}/${ITEMS.length})`} icon="play" size="lg" full onPress={unhurried(() => begin(false))} />
            <Button label="Start over" variant="secondary" full onPress={unhurried(() => begin(true))} />
          </>
        ) : (
          <Button label="Begin check-in" icon="leaf" size="lg" full onPress={unhurried(() => begin(true))} />
        )}
      </Animated.View>
      {checks.length > 0 && <LastCheck checks={checks} />}
      <Disclaimer />
    </Column>
  );
}

/** Four stones that somebody has balanced. */
const Cairn = ({ size }: { size: number }) => (
  <Animated.View entering={fadeIn(DUR.enter)} aria-hidden style={styles.cairn}>
    <Image source={artPictures.cairn} style={{ width: size, height: size }} />
  </Animated.View>
);

/**
 * Must be given at least one check, which Intro makes sure of before showing it.
 */
function LastCheck({ checks }: { checks: readonly StressCheckEntry[] }) {
  // Takes the first entry, which is the newest; an empty list would throw here.
  const [{ score, at }] = checks;
  // The words and the colour of the badge come from the same band, so they cannot disagree.
  const band = bandOf(score);
  const day = new Date(at).toLocaleDateString(undefined, { month: 'short', day: 'numeric' });
  // The chart sits inside a card, so it gets the card's width and not the column's. It has to be a
  // number known before layout, because points and tooltip are placed by calculation.
  const width = useCardWidth();
  return (
    <Animated.View entering={enterUp(180)}>
      <Card>
        <View style={styles.last}>
          <View style={styles.fill}>
            <T variant="label" faint>
              Last check-in · {day}
            </T>
            <T variant="title">
              {score} · {band.label}
            </T>
          </View>
          <View style={[styles.badge, { backgroundColor: band.color }]} />
        </View>
        <HistoryChart checks={checks} width={width} />
      </Card>
    </Animated.View>
  );
}

/**
 * `fill` takes up the free width of the row and so pushes the badge to the right edge.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  cairn: { alignSelf: 'center' },
  words: { gap: space.sm },
  buttons: { gap: space.sm },
  last: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  badge: { width: 36, height: 36, borderRadius: 18 },
});
