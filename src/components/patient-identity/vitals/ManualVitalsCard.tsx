import { useState } from 'react';

import { useFacilityId } from '@/core/session/useFacilityId';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Input } from '@/ui/fields/Input';
import { Text } from '@/ui/Text';
import { toast } from '@/ui/toast';

import { queueAdmissionVitals } from './queueAdmissionVitals';
import { VitalsSheet } from './VitalsSheet';

export function ManualVitalsCard() {
  const facilityId = useFacilityId();
  const [typedId, setTypedId] = useState('');
  // The sheet's own admission: an ID that is retyped behind it is another patient only once it is opened.
  const [admissionId, setAdmissionId] = useState('');
  const [isOpen, setOpen] = useState(false);

  const openManual = () => {
    if (!typedId.trim()) return toast.error('Enter an admission ID');
    if (!facilityId) return toast.error('No facility linked to your account');
    setAdmissionId(typedId.trim());
    setOpen(true);
  };

  return (
    <Card title="Manual entry" gap="md">
      <Text muted>Fallback when you already have the admission ID.</Text>
      <Input
        label="Admission ID"
        value={typedId}
        onChangeText={setTypedId}
        onSubmitEditing={openManual}
        autoCapitalize="none"
        autoCorrect={false}
      />
      <Button label="Enter vitals" variant="outline" onPress={openManual} />
      <VitalsSheet
        key={admissionId}
        visible={isOpen}
        onClose={() => setOpen(false)}
        subject={`admission ${admissionId}`}
        send={(vitals) => queueAdmissionVitals(facilityId, admissionId, vitals)}
        ok="Saved — will sync"
        then={() => setTypedId('')}
      />
    </Card>
  );
}
