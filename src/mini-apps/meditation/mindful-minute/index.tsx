import { Shell } from '@/kit';

export default function Stub() {
  return <Shell />;
}
