import { Onboarding } from '@/onboarding/Onboarding';
import { guarded } from '@/play/Boundary';

export default guarded(Onboarding);
