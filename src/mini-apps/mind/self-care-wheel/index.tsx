/*
 * Lays out the self-care wheel's screen and connects its controls to the state from `useSelfCare`.
 * That one object is spread into the wheel, the cards, the sheets and the settings, which read
 * from it and call its functions; the only state kept here is whether the list of done ideas is
 * open. `landing` decides what stands below the wheel, a result or the general card, and `taken`
 * decides whether the closing sheet is shown.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import { Button, Chip, ResultSheet, Shell, space, T, useAppTheme, useArea, useSounds } from '@/kit';
import { useLasting } from '@/kit/controls/Sheet';
import { InfoCard, ResultCard } from './Cards';
import { DoneSheet } from './DoneSheet';
import { CATS, IDEAS } from './ideas';
import { type SelfCare, SOUNDS, useSelfCare } from './useSelfCare';
import { Wheel } from './Wheel';

const GROUND = { light: ['#EADFCC', '#DED0B9'], dark: ['#231E1A', '#171412'] };

/** A prize wheel on which every wedge is a small act of self-care. */
export default function SelfCareWheel() {
  // The wheel and the card wait until the area has a width, while the hooks above them run on each
  // render. The card turns compact when less than 260 points remain beside the wheel's size: a
  // height of 690 with a wheel of 440 leaves 250.
  const area = useArea();
  const care = useSelfCare();
  const [listing, setListing] = useState(false);
  useSounds(SOUNDS);
  const { spinning, landing, spin, wheel } = care;
  return (
    <Shell
      background={GROUND[useAppTheme().mode]}
      actions={[{ icon: 'shuffle-variant', label: 'New set of ideas', onPress: care.redeal }]}
      help={HELP}
      settings={<Settings {...care} />}
      footer={<Button full size="lg" icon="rotate-right" label={spinning ? 'Spinning…' : 'Spin'} disabled={spinning} onPress={spin} />}
    >
      {area.width > 0 && (
        <>
          <Prize {...care} />
          <View style={styles.below}>
            {landing ? (
              <ResultCard key={landing.key} {...care} landing={landing} compact={area.height - wheel.size < 260} />
            ) : (
              <InfoCard {...care} onList={() => setListing(true)} />
            )}
          </View>
        </>
      )}
      <DoneSheet {...care} visible={listing} onClose={() => setListing(false)} />
      <Enjoy {...care} />
    </Shell>
  );
}

/**
 * To assistive technology the wheel is an adjustable control, and both of its actions, up and
 * down, start a spin. Places count from 0, so the value is one more than the place, and 0 is left
 * to mean that nothing has been chosen.
 */
function Prize({ wheel, ideas, pose, landing, gesture, spin }: SelfCare) {
  return (
    <GestureDetector gesture={gesture}>
      <View
        accessible
        accessibilityRole="adjustable"
        accessibilityLabel="Self-care wheel. Flick to spin."
        aria-valuemin={0}
        aria-valuemax={ideas.length}
        aria-valuenow={landing ? landing.place + 1 : 0}
        aria-valuetext={landing ? IDEAS[landing.idea].label : 'Nothing chosen yet'}
        accessibilityActions={[{ name: 'increment' }, { name: 'decrement' }]}
        onAccessibilityAction={spin}
        style={[styles.wheel, { height: wheel.height }]}
      >
        <Wheel wheel={wheel} ideas={ideas} pose={pose} landed={landing?.place} />
      </View>
    </GestureDetector>
  );
}

function Enjoy({ taken, doneToday, finish, spinAgain }: SelfCare) {
  // The sheet opens and closes with `taken`, but its text follows `shown`, which may still be
  // undefined. Both are compared with undefined because 0 is a real idea and would fail a plain
  // truth test.
  const shown = useLasting(taken);
  return (
    <ResultSheet
      visible={taken !== undefined}
      onClose={finish}
      title="Enjoy it"
      subtitle={shown === undefined ? undefined : IDEAS[shown].text}
      stats={[{ label: 'Done today', value: doneToday.length }]}
      primary={{ label: 'Done', onPress: finish }}
      secondary={{ label: 'Spin again', onPress: spinAgain }}
    />
  );
}

/**
 * No chip is disabled here, not even the last selected one: the rule that one kind stays on has to
 * be kept behind `toggle`.
 */
const Settings = ({ cats, toggle }: SelfCare) => (
  <View style={styles.texts}>
    <T variant="label" dim>
      Kinds of ideas on the wheel
    </T>
    <View style={styles.chips}>
      {CATS.map(({ id, name, deep }) => (
        <Chip key={id} label={name} color={deep} selected={cats.includes(id)} onPress={() => toggle(id)} />
      ))}
    </View>
    <T variant="caption" faint>
      At least one kind stays on. Changing these deals a fresh wheel.
    </T>
  </View>
);

/**
 * The numbers are written out by hand and have to follow `IDEAS` and `SLOTS` when those change.
 */
const HELP = [
  'Sixty small acts of self-care live in this wheel, twelve at a time. They are for body, mind, comfort, connection, nature and joy.',
  '• Flick the wheel or tap Spin. The pointer clicks over each peg until the wheel rests.',
  '• “I’ll do it” puts the idea on today’s list. Skip swaps it for a fresh one.',
  '• The shuffle button deals a new set, and in the settings you choose the kinds.',
];

const styles = StyleSheet.create({
  wheel: { alignItems: 'center' },
  below: { flex: 1, width: '100%', maxWidth: 560, alignSelf: 'center', justifyContent: 'center' },
  texts: { gap: space.md },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
});
