import { useLocalSearchParams } from 'expo-router';
import { T } from '@/kit';

export default function PlayRoute() {
  const { id } = useLocalSearchParams<{ id: string }>();
  return <T>{id}</T>;
}
