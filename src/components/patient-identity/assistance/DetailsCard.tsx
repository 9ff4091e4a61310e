import { patientAssistanceApi } from '@/core/api/endpoints/patientAssistance';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Input } from '@/ui/Input';
import { Row } from '@/ui/Row';
import { compact } from '@/ui/useFields';

import type { AssistedAccount } from './useAssistedAccount';

const DETAILS = [
  'firstName',
  'lastName',
  'dateOfBirth',
  'gender',
  'email',
  'street',
  'city',
  'state',
  'contactName',
  'contactRelationship',
  'contactPhone',
] as const;

export function DetailsCard({ account }: { account: AssistedAccount }) {
  const { patientId, overview, bind, write, busy, reload } = account;
  const legal = (label: string, open = label) =>
    overview.ninLocked ? { label: `${label} (NIN Locked)`, editable: false } : { label: open };
  const save = () =>
    void write('details', () => patientAssistanceApi.updateAccount(patientId, detailsOf(account)), {
      ok: 'Patient account updated',
      fail: 'Could not save account details',
      then: () => reload(...DETAILS),
    });
  return (
    <Card title="Demographics, Address & Emergency Contact" gap="md">
      <Input {...legal('First Name')} {...bind('firstName')} />
      <Input {...legal('Last Name')} {...bind('lastName')} />
      <Input
        {...legal('Date of Birth', 'Date of Birth (YYYY-MM-DD)')}
        placeholder="1990-04-12"
        {...bind('dateOfBirth')}
      />
      <Input {...legal('Gender')} placeholder="female / male" {...bind('gender')} />
      <Input
        label="Email"
        keyboardType="email-address"
        autoCapitalize="none"
        editable={!overview.emailVerified}
        {...bind('email')}
      />
      <Input label="Street Address" {...bind('street')} />
      <Row equal gap="md">
        <Input label="City / LGA" {...bind('city')} />
        <Input label="State" {...bind('state')} />
      </Row>
      <Input label="Emergency Contact Name" {...bind('contactName')} />
      <Input label="Relationship" {...bind('contactRelationship')} />
      <Input label="Emergency Contact Phone" keyboardType="phone-pad" {...bind('contactPhone')} />
      <Button label="Save Account Details" loading={busy('details')} onPress={save} />
    </Card>
  );
}

/** An address or a contact can be emptied; a name can't, and what is verified isn't sent at all. */
function detailsOf({ overview, values }: AssistedAccount) {
  const { firstName, lastName, dateOfBirth, gender, email } = values;
  return {
    address: { street: values.street.trim(), city: values.city.trim(), state: values.state.trim() },
    emergencyContact: {
      name: values.contactName.trim(),
      relationship: values.contactRelationship.trim(),
      phone: values.contactPhone.trim(),
    },
    ...(!overview.ninLocked && compact({ firstName, lastName, dateOfBirth, gender: gender.toLowerCase() })),
    ...(!overview.emailVerified && compact({ email })),
  };
}
