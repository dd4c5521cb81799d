import { NavigationBar } from 'expo-navigation-bar';
import { StatusBar } from 'expo-status-bar';

/** The ink of the phone's own signs: the status bar above the app, and the three buttons below it where a phone has them. */
export function SystemBars({ ink }: { ink: 'light' | 'dark' }) {
  return (
    <>
      <StatusBar style={ink} />
      <NavigationBar style={ink} />
    </>
  );
}
