import { openPrescription } from '@/components/queue/links';
import { FormSheet } from '@/ui/sheets/FormSheet';

import { claimByCode } from '../claim';

interface ClaimSheetProps {
  visible: boolean;
  facilityId: string;
  onClaimed: () => unknown;
  onClose: () => void;
}

export const ClaimSheet = ({ visible, facilityId, onClaimed, onClose }: ClaimSheetProps) => (
  <FormSheet
    visible={visible}
    onClose={onClose}
    thing="claim"
    title="Claim by Code (RXC-...)"
    intro="Enter the single Partner Pharmacy Claim Code (RXC-XXXX-XXXX) or prescription number presented by the walk-in patient to pull it into your pharmacy queue."
    fields={[
      {
        name: 'code',
        label: 'Claim Code (RXC-XXXX-XXXX)',
        placeholder: 'RXC-XXXX-XXXX',
        autoCapitalize: 'characters',
        autoCorrect: false,
      },
    ]}
    submit="Claim & Open Prescription"
    canSubmit={({ code }) => code.trim() !== ''}
    send={({ code }) => claimByCode(code, facilityId)}
    ok="Prescription claimed!"
    fail="Could not find or claim prescription for that code"
    refresh={onClaimed}
    open={(id) => id && openPrescription(id)}
  />
);
