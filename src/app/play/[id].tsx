import { useLocalSearchParams } from 'expo-router';
import { PlayScreen } from '@/play/PlayScreen';

export default function PlayRoute() {
  const { id } = useLocalSearchParams<{ id: string }>();
  return <PlayScreen key={id} id={id} />; // another id is another visit
}
