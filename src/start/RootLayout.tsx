import { useFonts } from 'expo-font';
import { DarkTheme, DefaultTheme, type ErrorBoundaryProps, Stack, ThemeProvider } from 'expo-router';
import * as SplashScreen from 'expo-splash-screen';
import { useEffect } from 'react';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { ReducedMotionConfig, ReduceMotion } from 'react-native-reanimated';
import { enableFreeze } from 'react-native-screens';
import { useAppTheme, useSettings } from '@/kit';
import './page';
import { Full } from '@/kit/controls/Full';
import { NotSaving } from '@/kit/controls/NotSaving';
import { FONTS } from '@/kit/look/fonts';
import { setColorScheme } from '@/platform/colorScheme';
import { DialogHost } from '@/platform/dialogs';
import { SystemBars } from '@/platform/SystemBars';
import { Crash } from '@/play/Boundary';
import { useReady } from './loaded';
import { watchOpens } from './opens';
import { watchReduceMotion } from './reduceMotion';
import { startWantedReminders } from './reminders';
import { announceRoutes } from './routes';
import { warmUp } from './warmUp';

enableFreeze();
SplashScreen.preventAutoHideAsync().catch(() => {});

export function RootLayout() {
  // A font that fails leaves the phone's own.
  const [fontsLoaded, fontError] = useFonts(FONTS);
  const ready = useReady(fontsLoaded || fontError !== null);

  useEffect(watchReduceMotion, []);
  useEffect(watchOpens, []);
  useEffect(startWantedReminders, []);

  return ready ? <App /> : null;
}

/** Where no screen's own error page can help. */
export const Failed = ({ retry }: ErrorBoundaryProps) => <Crash onRetry={retry} />;

function App() {
  const theme = useAppTheme();
  const themeMode = useSettings((s) => s.themeMode);
  const base = theme.mode === 'dark' ? DarkTheme : DefaultTheme;
  const colors = {
    ...base.colors,
    background: theme.bg,
    card: theme.surface,
    text: theme.text,
    border: theme.line,
    primary: theme.accent,
  };

  // Again at each start of the screen: the phone forgets it when the app is left by its back button.
  useEffect(() => setColorScheme(themeMode), [themeMode]);

  useEffect(() => {
    announceRoutes();
    // Somebody new is led on from Today at once: the splash stays until the welcome has faded in.
    setTimeout(() => SplashScreen.hideAsync().catch(() => {}), useSettings.getState().onboarded ? 0 : 400);
    return warmUp();
  }, []);

  return (
    <GestureHandlerRootView style={{ flex: 1, backgroundColor: theme.bg }}>
      {/* The app has a setting of its own, which decides what moves. */}
      <ReducedMotionConfig mode={ReduceMotion.Never} />
      <ThemeProvider value={{ ...base, colors }}>
        <SystemBars ink={theme.mode === 'dark' ? 'light' : 'dark'} />
        <Stack screenOptions={{ headerShown: false, freezeOnBlur: true, contentStyle: { backgroundColor: theme.bg } }}>
          <Stack.Screen name="(tabs)" />
          <Stack.Screen
            name="play/[id]"
            options={{ presentation: 'fullScreenModal', animation: 'fade_from_bottom', gestureEnabled: false, freezeOnBlur: false }}
          />
          <Stack.Screen name="category/[id]" />
          <Stack.Screen name="settings" options={{ presentation: 'card' }} />
          <Stack.Screen name="onboarding" options={{ presentation: 'fullScreenModal', animation: 'fade', gestureEnabled: false }} />
        </Stack>
        <NotSaving />
        <Full />
        <DialogHost />
      </ThemeProvider>
    </GestureHandlerRootView>
  );
}
