import { useLocalSearchParams } from 'expo-router';
import { CategoryScreen } from '@/category/CategoryScreen';
import { leave } from '@/kit/frame/leave';
import { guarded } from '@/play/Boundary';

function CategoryRoute() {
  const { id } = useLocalSearchParams<{ id: string }>();
  return <CategoryScreen key={id} id={id} />;
}

export default guarded(CategoryRoute, leave);
