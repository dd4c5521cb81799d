/*
 * Shows the settings as two pages inside one route, the main page and the daily goal, chosen by
 * local state and not by the router. Moving between them goes through `open`, and the header's
 * back button leaves the route from the main page but only returns to the main page from the goal.
 * The scroll position feeds a single flag, which makes the header draw its lower line once content
 * has moved under it.
 */
import { router, useIsFocused } from 'expo-router';
import { useEffect, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { fadeIn, IconButton, layout, T, useScreenBottomPad, useSounds, useTheme } from '@/kit';
import { onBackButton } from '@/platform/backButton';
import { GoalPage } from './GoalPage';
import { MainPage } from './MainPage';

const SOUNDS = ['chime'] as const;

/** Opened by a link, the settings lead to the tab that they belong to. */
function leave() {
  if (router.canGoBack()) router.back();
  else router.replace('/you');
}

export function Settings() {
  useSounds(SOUNDS);
  const theme = useTheme();
  const bottom = useScreenBottomPad();
  // The goal page takes over the back button only while this screen has the focus, so a screen
  // pushed above it keeps its own way back.
  const focused = useIsFocused();
  const [page, setPage] = useState<'main' | 'goal'>('main');
  const [scrolled, setScrolled] = useState(false);

  function open(next: 'main' | 'goal') {
    // The ScrollView is keyed by `page`, so the next page mounts afresh at the top. The flag has
    // to be cleared along with it, or the header would keep the old page's line until the next
    // scroll event.
    setPage(next);
    setScrolled(false);
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: `open` does the same at every render
  useEffect(() => (page === 'goal' && focused ? onBackButton(() => open('main')) : undefined), [page, focused]);

  return (
    <View role="main" style={[styles.fill, { backgroundColor: theme.bg }]}>
      {page === 'main' ? (
        <Header title="Settings" backLabel="Back" onBack={leave} line={scrolled} />
      ) : (
        <Header title="Daily goal" backLabel="Back to Settings" onBack={() => open('main')} line={scrolled} />
      )}
      <ScrollView
        key={page}
        keyboardShouldPersistTaps="handled"
        scrollEventThrottle={32}
        onScroll={({ nativeEvent }) => setScrolled(nativeEvent.contentOffset.y > 0)}
        contentContainerStyle={[styles.page, { paddingBottom: bottom }]}
      >
        {page === 'main' ? (
          <MainPage onGoal={() => open('goal')} />
        ) : (
          <Animated.View entering={fadeIn()}>
            <GoalPage />
          </Animated.View>
        )}
      </ScrollView>
    </View>
  );
}

type HeaderProps = { title: string; backLabel: string; onBack: () => void; line: boolean };

function Header({ title, backLabel, onBack, line }: HeaderProps) {
  const theme = useTheme();
  const { top } = useSafeAreaInsets();
  return (
    <View style={[styles.header, { marginTop: top, borderColor: line ? theme.line : 'transparent' }]}>
      <IconButton icon="arrow-left" label={backLabel} onPress={onBack} />
      <T variant="heading" center numberOfLines={1} accessibilityRole="header" style={styles.title}>
        {title}
      </T>
    </View>
  );
}

const BACK = 44;

const styles = StyleSheet.create({
  fill: { flex: 1 },
  header: {
    height: 52,
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: 8,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  title: { flex: 1, marginRight: BACK }, // as wide as the button, so that the title stands in the middle
  page: { paddingTop: layout.headerGap, gap: layout.section },
});
