import { patientAssistanceApi } from '@/core/api/endpoints/patientAssistance';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Input } from '@/ui/fields/Input';
import { SwitchRow } from '@/ui/fields/SwitchRow';
import { SegmentedTabs } from '@/ui/SegmentedTabs';
import { compact } from '@/ui/sending/useFields';
import { Stack } from '@/ui/Stack';

import type { AccountForm } from './assistedPatient';
import type { AssistedAccount } from './useAssistedAccount';

const LANGUAGES = [
  { value: 'en', label: 'English' },
  { value: 'yo', label: 'Yoruba' },
  { value: 'ig', label: 'Igbo' },
  { value: 'ha', label: 'Hausa' },
  { value: 'pcm', label: 'Pidgin' },
];

const ALERTS = [
  ['smsNotifications', 'SMS Notifications'],
  ['whatsappOptIn', 'WhatsApp Notifications'],
  ['emailNotifications', 'Email Notifications'],
] as const;

export function PreferencesCard({ account }: { account: AssistedAccount }) {
  const { patientId, values, bind, change, write, busy, reload } = account;
  const save = () =>
    void write('preferences', () => savePreferences(patientId, values), {
      ok: 'Preferences & affiliation saved',
      fail: 'Could not save preferences',
      then: () =>
        reload('preferredLanguage', ...ALERTS.map(([name]) => name), 'facilityId', 'provider', 'policyNumber'),
    });
  return (
    <Card title="Language, Alerts, Facility & HMO" gap="md">
      <SegmentedTabs
        options={LANGUAGES}
        value={values.preferredLanguage}
        onChange={(preferredLanguage) => change({ preferredLanguage })}
      />
      <Stack gap="none">
        {ALERTS.map(([name, title]) => (
          <SwitchRow key={name} title={title} isOn={values[name]} onChange={(isOn) => change({ [name]: isOn })} />
        ))}
      </Stack>
      <Input label="Affiliated Facility ID" autoCapitalize="none" autoCorrect={false} {...bind('facilityId')} />
      <Input label="HMO / NHIA Provider (optional)" placeholder="e.g. Lagoon Health HMO" {...bind('provider')} />
      <Input label="HMO Policy Number (optional)" placeholder="Policy number" {...bind('policyNumber')} />
      <Button label="Save Preferences & HMO" loading={busy('preferences')} onPress={save} />
    </Card>
  );
}

/** Each step can be sent again, so a run that failed halfway is simply repeated. */
async function savePreferences(patientId: string, form: AccountForm): Promise<void> {
  const { preferredLanguage, smsNotifications, whatsappOptIn, emailNotifications } = form;
  const { facilityId, provider, policyNumber } = compact<AccountForm>(form);
  await patientAssistanceApi.updatePreferences(patientId, {
    preferredLanguage,
    smsNotifications,
    whatsappOptIn,
    emailNotifications,
  });
  if (facilityId) await patientAssistanceApi.updateAffiliation(patientId, { facilityId });
  if (provider && policyNumber) await patientAssistanceApi.upsertInsurance(patientId, { provider, policyNumber });
}
