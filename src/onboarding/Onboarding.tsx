import { router } from 'expo-router';
import { useEffect, useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { APP_BY_ID } from '@/catalog';
import { Button, bootGodot, haptics, layout, space, useSettings, useTheme } from '@/kit';
import { AboveKeyboard } from '@/kit/frame/keyboard';
import { track } from '@/kit/memory/events';
import { openApp } from '@/play/open';
import { asName } from '@/settings/name';
import { useGoals, useSavedRead } from '@/today/saved';
import { AboutYou } from './AboutYou';
import { Welcome } from './Welcome';

const FIRST_PLAY = 'bubble-wrap';
const popBubbles = () => openApp(FIRST_PLAY, 'onboarding');

/** The engine and the game begin to load while the user still reads, so that the first play opens at once. */
function warmUp() {
  bootGodot();
  APP_BY_ID[FIRST_PLAY]?.load().catch(() => {});
}

/** The first minute: a look, a first play, and two questions that nobody has to answer. */
export function Onboarding() {
  const theme = useTheme();
  const insets = useSafeAreaInsets();
  const [step, setStep] = useState<'welcome' | 'you'>('welcome');
  const [typed, setTyped] = useState<string>();
  const stored = useSettings((s) => s.name);
  const name = typed ?? stored;
  const [goals, setGoals] = useGoals();
  useSavedRead(); // so that Today is all there when it comes

  useEffect(() => {
    track('onboarding_step', { step: 'welcome' });
    const timer = setTimeout(warmUp, 50);
    return () => clearTimeout(timer);
  }, []);

  function playFirst() {
    track('onboarding_step', { step: 'first_play' });
    setStep('you');
    popBubbles();
  }

  function finish() {
    const kept = asName(name);
    haptics.success();
    Keyboard.dismiss();
    track('onboarding_step', { step: 'done', skipped: step === 'welcome', goals, namedSelf: kept !== '' });
    useSettings.getState().set({ onboarded: true, ...(typed !== undefined && { name: kept }) });
    router.replace('/');
  }

  return (
    <View role="main" style={[styles.screen, { backgroundColor: theme.bg, paddingTop: insets.top, paddingBottom: insets.bottom + 16 }]}>
      <View style={styles.top}>
        <Button haptic={false} variant="tertiary" label="Skip" color={theme.textDim} onPress={finish} />
      </View>
      <AboveKeyboard>
        {step === 'welcome' ? <Welcome /> : <AboutYou name={name} onName={setTyped} goals={goals} onGoals={setGoals} />}
      </AboveKeyboard>
      <View style={styles.footer}>
        {step === 'welcome' ? (
          <Button full size="lg" label="Pop some bubbles" onPress={playFirst} />
        ) : (
          <>
            <Button haptic={false} full size="lg" label="Enter Ombri" onPress={finish} />
            <Button full variant="tertiary" label="Pop a few more" onPress={popBubbles} />
          </>
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  top: { alignItems: 'flex-end', paddingHorizontal: layout.gutter },
  footer: { paddingHorizontal: layout.gutter, gap: space.xs },
});
