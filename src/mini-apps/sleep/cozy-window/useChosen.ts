import type { SkImage } from '@shopify/react-native-skia';
import { useEffect, useState } from 'react';
import { scheduleOnUI } from 'react-native-worklets';
import { useArea } from '@/kit';

function free(image: SkImage) {
  'worklet';
  image.dispose();
}

/** The picture of a choice. Until the next one has been read, the last one stays, so that nothing flickers. */
export function useChosen<Choice, Loaded extends { image: SkImage }>(choice: Choice, load: (choice: Choice) => Promise<Loaded>) {
  const [shown, setShown] = useState<Loaded>();
  const visible = useArea().width > 0;
  useEffect(() => {
    if (!visible) return;
    let wanted = true;
    load(choice).then(
      (loaded) => (wanted ? setShown(loaded) : loaded.image.dispose()),
      (error) =>
        setShown(() => {
          throw error; // the screen's boundary offers to try again
        }),
    );
    return () => {
      wanted = false;
    };
  }, [choice, load, visible]);
  useEffect(() => shown && (() => scheduleOnUI(free, shown.image)), [shown]);
  return shown;
}
