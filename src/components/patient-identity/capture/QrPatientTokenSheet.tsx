import { CameraPreview } from '@/components/shared/CameraPreview';
import { useCamera } from '@/components/shared/useCamera';
import { Caption } from '@/ui/Caption';
import { haptic } from '@/ui/haptic';
import { Waiting } from '@/ui/lists/Waiting';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';

import { AllowCamera } from './AllowCamera';

interface QrPatientTokenSheetProps {
  visible: boolean;
  onClose: () => void;
  /** Gets the first text that is read, whatever it is: the server judges it. */
  onScanned: (text: string) => void;
}

export function QrPatientTokenSheet({ visible, onClose, onScanned }: QrPatientTokenSheetProps) {
  const take = (text: string) => {
    haptic.success();
    onScanned(text);
    onClose();
  };
  return (
    <Sheet visible={visible} onClose={onClose} title="Scan Patient QNMP1 QR Code">
      <Stack>
        <Caption text="Point the rear camera at the patient's Quenmara Medical ID QR code." />
        <RearCamera onCode={take} />
      </Stack>
    </Sheet>
  );
}

const QR_ONLY = ['qr'] as const;

function RearCamera({ onCode }: { onCode: (text: string) => void }) {
  const camera = useCamera();
  if (camera.state === 'checking') return <Waiting size="small" text="Checking camera…" />;
  if (camera.state !== 'granted') return <AllowCamera camera={camera} />;
  return <CameraPreview facing="back" types={QR_ONLY} lockMs={600} onCode={onCode} />;
}
