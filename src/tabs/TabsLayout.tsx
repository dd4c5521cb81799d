import { useIsFocused } from 'expo-router';
import { useEffect, useState } from 'react';
import { drainInbox } from '@/kit';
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

/** Turns true one turn after the focus has gone: by then the screens below know it, and have stopped what moves. */
function useCovered(focused: boolean) {
  const [covered, setCovered] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setCovered(!focused));
    return () => clearTimeout(timer);
  }, [focused]);
  return covered;
}
