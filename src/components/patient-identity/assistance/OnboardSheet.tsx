import { patientAssistanceApi } from '@/core/api/endpoints/patientAssistance';
import { fieldsOf } from '@/core/base/readers';
import { firstStr } from '@/core/rules/words';
import { compact } from '@/ui/sending/useFields';
import type { Field, Values } from '@/ui/sending/form';
import { FormSheet } from '@/ui/sheets/FormSheet';

import { useStaffFacility } from './assistedPatient';

type Name = 'firstName' | 'lastName' | 'phone' | 'email' | 'gender';

const FIELDS: Field<Name>[] = [
  { name: 'firstName', label: 'First Name *', autoCapitalize: 'words' },
  { name: 'lastName', label: 'Last Name *', autoCapitalize: 'words' },
  { name: 'phone', label: 'Phone *', keyboardType: 'phone-pad', placeholder: '+2348012345678' },
  { name: 'email', label: 'Email (optional)', keyboardType: 'email-address', autoCapitalize: 'none' },
  { name: 'gender', label: 'Gender (optional)', placeholder: 'female / male' },
];

interface OnboardSheetProps {
  visible: boolean;
  onClose: () => void;
  onCreated: (patientId: string) => void;
}

export function OnboardSheet({ visible, onClose, onCreated }: OnboardSheetProps) {
  const facilityId = useStaffFacility();
  return (
    <FormSheet
      visible={visible}
      onClose={onClose}
      title="Onboard Walk-In Patient"
      fields={FIELDS}
      thing="newcomer"
      check={({ firstName, lastName, phone }) =>
        [firstName, lastName, phone].some((text) => !text.trim()) && 'First name, last name, and phone are required'
      }
      // Their account opens also for who has closed the form meanwhile.
      send={async (values) => {
        const patientId = await onboard(values, facilityId);
        if (patientId) onCreated(patientId);
      }}
      submit="Create Patient Account"
      ok="Patient onboarded"
      fail="Could not onboard patient"
      buzz="both"
    />
  );
}

async function onboard({ firstName, lastName, phone, email, gender }: Values<Name>, facilityId: string) {
  const answer = fieldsOf(
    await patientAssistanceApi.onboard({
      firstName: firstName.trim(),
      lastName: lastName.trim(),
      phone: phone.trim(),
      ...compact({ email, gender: gender.toLowerCase() }),
      facilityId,
    }),
  );
  return firstStr(fieldsOf(answer.patient).userId, answer.userId);
}
