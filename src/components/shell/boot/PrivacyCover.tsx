import { Modal, View } from 'react-native';

/** A layer of its own, as sheets and menus are: it covers those too. */
export const PrivacyCover = () => (
  <Modal statusBarTranslucent navigationBarTranslucent>
    <View testID="privacy-cover" style={{ flex: 1, backgroundColor: '#0f172a' }} />
  </Modal>
);
