import { Button } from '@/ui/Button';
import { ConfirmSheet } from '@/ui/sheets/ConfirmSheet';

interface StagedPrescriptionProps {
  visible: boolean;
  onClose: () => void;
  /** The drugs that were proposed or written, and not sent. */
  names: string[];
  onOpen: () => void;
  onDrop: () => void;
}

/** A prescription that nobody has sent, where the visit would end without it. */
export const StagedPrescriptionSheet = ({ visible, onClose, names, onOpen, onDrop }: StagedPrescriptionProps) => (
  <ConfirmSheet
    visible={visible}
    title="Unsent prescription"
    text={`${names.join(', ')}: not prescribed yet. Send the prescription or drop it first.`}
    verb="Open prescription"
    cancel="Not now"
    onConfirm={onOpen}
    onClose={onClose}
  >
    <Button label="Drop prescription" variant="dangerGhost" onPress={onDrop} />
  </ConfirmSheet>
);
