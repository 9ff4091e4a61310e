import type { useCamera } from '@/components/shared/useCamera';
import { Button } from '@/ui/Button';
import { toast } from '@/ui/toast';

/** Once the system has stopped asking, the button would do nothing at all: it says where the answer can be changed. */
export function AllowCamera({ camera }: { camera: ReturnType<typeof useCamera> }) {
  const ask = async () => {
    if (await camera.ask()) return;
    if (camera.state === 'absent') toast.error('This device has no camera.');
    if (camera.state === 'blocked') toast.error("Allow the camera for Quenmara Pro in the device's settings.");
  };
  return <Button label="Allow Camera Access" onPress={() => void ask()} />;
}
