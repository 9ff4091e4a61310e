import { useState } from 'react';

import { pharmacyApi } from '@/core/api/endpoints/pharmacy';
import { formatVerificationTierLabel } from '@/core/rules/identity/verification';
import { Avatar } from '@/ui/Avatar';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Choices } from '@/ui/fields/Choices';
import { Input } from '@/ui/fields/Input';
import { haptic } from '@/ui/haptic';
import { Row } from '@/ui/Row';
import { useAction } from '@/ui/sending/useAction';
import { useDraftFields } from '@/ui/sending/useFields';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import { toast } from '@/ui/toast';

interface VerifyPatientIdSheetProps {
  visible: boolean;
  /** Also the sheet's `key`: what is typed outlives a closing, and must not reach another patient. */
  patientId?: string;
  patientName?: string;
  currentTier: number;
  facePhotoUrl?: string;
  onVerified: () => void;
  onClose: () => void;
}

/** Records that a government ID was inspected in person, which controlled medicines ask for. */
export function VerifyPatientIdSheet(props: VerifyPatientIdSheetProps) {
  const { visible, patientId = '', patientName = 'Patient', currentTier, facePhotoUrl, onVerified, onClose } = props;
  const [idType, setIdType] = useState('nin');
  const { fields, bind, send } = useDraftFields(`physical ID of ${patientId}`, { idNumber: '', notes: '' });
  const { run, busy } = useAction();

  const verify = () => {
    const body = { idType, idNumber: fields.idNumber.trim(), notes: fields.notes.trim() || undefined };
    if (body.idNumber.length < 4) {
      haptic.warning();
      return toast.error('Enter a valid ID number (at least 4 chars)');
    }
    void run('verify', () => send(() => pharmacyApi.verifyPhysicalId(patientId, body)), {
      check: () => !patientId && FAILED,
      ok: 'Patient Physical ID Verified!',
      fail: FAILED,
      buzz: 'both',
      then: () => {
        onVerified();
        onClose();
      },
    });
  };
  return (
    <Sheet visible={visible} title="Verify Physical ID (Controlled Rx)" onClose={onClose}>
      <Stack>
        <Row gap="md">
          <Avatar name={patientName} uri={facePhotoUrl} size={56} />
          <Stack grow gap="xs">
            <Text strong>{patientName}</Text>
            <Caption text={`ID: ${patientId.slice(0, 10)}…`} />
            <StatusBadge
              label={`Tier ${currentTier} — ${formatVerificationTierLabel(currentTier)}`}
              tone={currentTier >= 1 ? 'success' : 'warning'}
            />
          </Stack>
        </Row>
        <Caption text="Tier 1 (Phone + Live Face Photo) permits care and non-controlled medication pickup. Tier 2 Physical ID confirmation unlocks controlled medications; Tier 3 confirms Full Legal Name & Digital ID." />
        <Choices label="ID Type" options={ID_TYPES} value={idType} onChange={setIdType} />
        <Input label="ID Number" placeholder="Enter document ID number" autoCorrect={false} {...bind('idNumber')} />
        <Input
          label="Verification Notes (optional)"
          placeholder="e.g. Inspected original card in person"
          multiline
          {...bind('notes')}
        />
        <Caption text="By tapping Verify, you confirm that you have physically inspected a valid government ID for this patient." />
        <Button label="Verify Patient ID" loading={busy()} onPress={verify} />
      </Stack>
    </Sheet>
  );
}

const FAILED = 'Could not verify patient ID';

const ID_TYPES = [
  { value: 'nin', label: 'NIN' },
  { value: 'drivers_license', label: "Driver's Lic" },
  { value: 'voters_card', label: "Voter's Card" },
  { value: 'passport', label: 'Passport' },
  { value: 'national_id', label: 'National ID' },
];
