import { Modal } from 'react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';

import { Button } from '@/ui/Button';
import { Screen, type ScreenProps } from '@/ui/screens/Screen';
import { ModalToastHost } from '@/ui/ToastProvider';

interface GateProps extends Omit<ScreenProps, 'back' | 'edges'> {
  /** What a screen reader calls it. */
  label: string;
  onSignOut: () => unknown;
}

/** Covers the whole app, and no back button leads past it: the person does what it asks for, or signs out. */
export function Gate({ label, onSignOut, footer, ...screen }: GateProps) {
  return (
    <Modal animationType="fade" statusBarTranslucent navigationBarTranslucent aria-label={label}>
      {/* The layer covers the device's own bars, whatever the app beneath keeps clear of. */}
      <SafeAreaProvider>
        <Screen
          {...screen}
          back={false}
          edges={['top', 'right', 'bottom', 'left']}
          footer={
            <>
              {footer}
              <Button label="Sign out" variant="ghost" onPress={() => void onSignOut()} />
            </>
          }
        />
        <ModalToastHost />
      </SafeAreaProvider>
    </Modal>
  );
}
