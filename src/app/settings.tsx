import { leave } from '@/kit/frame/leave';
import { guarded } from '@/play/Boundary';
import { Settings } from '@/settings/SettingsScreen';

export default guarded(Settings, leave);
