import { useIsFocused, useNavigation } from 'expo-router';
import { useEffect, useState } from 'react';
import { drainInbox } from '@/kit';
import { whenCovered } from '@/platform/whenCovered';
import type { StackScreen } from '@/platform/whenCovered.types';
import { Frozen } from './Frozen';
import { useOmbriQuickActions } from './quickActions';
import { TabBar } from './TabBar';

/** The five main screens. They rest while another screen covers them. */
export default function TabsLayout() {
  useOmbriQuickActions();
  const focused = useIsFocused();
  const covered = useCovered(focused);

  useEffect(() => {
    if (focused) drainInbox(); // what a game left behind shows here
  }, [focused]);

  return (
    <Frozen on={!focused && covered}>
      <TabBar />
    </Frozen>
  );
}

/** Turns true only when nobody sees the tabs any more: whoever rests is out of sight, and a new screen fades in over them. */
function useCovered(focused: boolean) {
  const screen = useNavigation<StackScreen>();
  const [covered, setCovered] = useState(false);
  useEffect(() => {
    if (!focused) return whenCovered(screen, () => setCovered(true));
    setCovered(false);
  }, [focused, screen]);
  return covered;
}
