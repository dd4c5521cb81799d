import { useLocalSearchParams } from 'expo-router';
import { CategoryScreen } from '@/category/CategoryScreen';

export default function CategoryRoute() {
  const { id } = useLocalSearchParams<{ id: string }>();
  return <CategoryScreen key={id} id={id} />;
}
