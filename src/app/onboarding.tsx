import { Text } from 'react-native';

export default function Onboarding() {
  return <Text>Onboarding</Text>;
}
