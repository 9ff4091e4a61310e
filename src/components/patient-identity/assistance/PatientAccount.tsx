import { personName } from '@/core/rules/names';
import { Card } from '@/ui/Card';
import { Column, Columns } from '@/ui/Columns';
import { Freshness } from '@/ui/Freshness';
import { Notice } from '@/ui/Notice';
import { SegmentedTabs } from '@/ui/SegmentedTabs';
import { Text } from '@/ui/Text';

import { PatientCard } from '../verification/PatientCard';
import { AccountStanding } from './AccountStanding';
import { DetailsCard } from './DetailsCard';
import { PhoneCard } from './PhoneCard';
import { PreferencesCard } from './PreferencesCard';
import { RevisitCard } from './RevisitCard';
import { SightingCard } from './SightingCard';
import { useAssistedAccount } from './useAssistedAccount';

const SECTIONS = [
  { value: 'account', label: 'Account' },
  { value: 'identity', label: 'NIN / ID' },
  { value: 'preferences', label: 'Prefs & HMO' },
  { value: 'revisit', label: '2-Wk Visit' },
] as const;

export type AccountSection = (typeof SECTIONS)[number]['value'];

interface PatientAccountProps {
  patientId: string;
  section: AccountSection;
  onSection: (section: AccountSection) => void;
  onLeave: () => void;
}

/** Under its patient's `key`: no write can carry what was read or typed for the one before. */
export function PatientAccount({ patientId, section, onSection, onLeave }: PatientAccountProps) {
  const { read, account } = useAssistedAccount(patientId);
  const leave = { label: 'Change', onPress: onLeave };

  if (!account) {
    return (
      <>
        <PatientCard name="Patient" title="Selected Patient" leave={leave} />
        {read.error && !read.loading ? (
          <Notice
            tone="danger"
            text="Could not load patient account"
            button={{ label: 'Try again', onPress: () => void read.reload() }}
          />
        ) : (
          <Card>
            <Text muted>Loading patient account overview...</Text>
          </Card>
        )}
      </>
    );
  }

  const { overview, values } = account;
  const name = personName(values.firstName, values.lastName) || overview.name;
  return (
    <Columns>
      <Column>
        <Freshness of={read} />
        <PatientCard
          name={name ?? 'Patient'}
          title={name ?? 'Selected Patient'}
          caption={overview.reference ?? values.phone}
          photoUrl={overview.photoUrl}
          leave={leave}
        >
          <AccountStanding account={account} />
        </PatientCard>
      </Column>
      <Column>
        <SegmentedTabs options={SECTIONS} value={section} onChange={onSection} />
        {section === 'account' && <PhoneCard account={account} />}
        {section === 'account' && <DetailsCard account={account} />}
        {section === 'identity' && <SightingCard account={account} />}
        {section === 'preferences' && <PreferencesCard account={account} />}
        {section === 'revisit' && <RevisitCard account={account} />}
      </Column>
    </Columns>
  );
}
