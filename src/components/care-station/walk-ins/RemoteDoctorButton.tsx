import { useState } from 'react';

import { QuenmaraRemoteDoctorSheet } from '@/components/consult/referrals/QuenmaraRemoteDoctorSheet';
import { useFacilityId } from '@/core/session/useFacilityId';
import { Button } from '@/ui/Button';

export function RemoteDoctorButton(patient: { patientId?: string; patientName: string }) {
  const facilityId = useFacilityId();
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <Button label="🌐 Escalate to Quenmara 24/7 Remote Doctor" variant="outline" onPress={() => setOpen(true)} />
      <QuenmaraRemoteDoctorSheet
        {...patient}
        visible={isOpen}
        onClose={() => setOpen(false)}
        facilityId={facilityId}
        defaultReason="Outpatient walk-in physician review requested"
      />
    </>
  );
}
