import { patientAssistanceApi } from '@/core/api/endpoints/patientAssistance';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Input } from '@/ui/fields/Input';
import { Row } from '@/ui/Row';
import { compact } from '@/ui/sending/useFields';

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

type Detail = (typeof DETAILS)[number];

export function DetailsCard({ account }: { account: AssistedAccount }) {
  const { overview, bind, write, busy, reload } = account;
  const legal = (label: string, open = label) =>
    overview.ninLocked ? { label: `${label} (NIN Locked)`, editable: false } : { label: open };
  const save = () =>
    void write('details', () => saveDetails(account), {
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

/**
 * Sends what was changed, since a colleague may have corrected the rest. An address or a contact is replaced as a whole,
 * and can be emptied; a name can't, and what is verified isn't sent at all.
 */
function saveDetails({ patientId, overview, values }: AssistedAccount) {
  const { ninLocked, emailVerified, form } = overview;
  const changed: Partial<Record<Detail, string>> = Object.fromEntries(
    DETAILS.filter((name) => values[name].trim() !== form[name].trim()).map((name) => [name, values[name].trim()]),
  );
  const isAny = (...names: Detail[]) => names.some((name) => name in changed);
  const { street, city, state, contactName, contactRelationship, contactPhone } = { ...form, ...changed };
  const { firstName, lastName, dateOfBirth, gender, email } = changed;
  return patientAssistanceApi.updateAccount(patientId, {
    ...(isAny('street', 'city', 'state') && { address: { street, city, state } }),
    ...(isAny('contactName', 'contactRelationship', 'contactPhone') && {
      emergencyContact: { name: contactName, relationship: contactRelationship, phone: contactPhone },
    }),
    ...(!ninLocked && compact({ firstName, lastName, dateOfBirth, gender: gender?.toLowerCase() })),
    ...(!emailVerified && compact({ email })),
  });
}
