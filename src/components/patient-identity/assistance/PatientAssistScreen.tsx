import { useState } from 'react';

import { BackNav } from '@/ui/BackNav';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Screen } from '@/ui/screens/Screen';
import { useAction } from '@/ui/sending/useAction';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';

import { SearchCard } from '../verification/SearchCard';
import { searchPatients, type AssistedPatientMatch } from './assistedPatient';
import { OnboardSheet } from './OnboardSheet';
import { PatientAccount, type AccountSection } from './PatientAccount';

interface Shown {
  matches: AssistedPatientMatch[];
  /** Whose account is open. */
  patientId?: string;
}

/** Staff find, create and keep up an account on a patient's behalf. */
export function PatientAssistScreen() {
  const [query, setQuery] = useState('');
  const [shown, setShown] = useState<Shown>({ matches: [] });
  const { matches, patientId } = shown;
  const [section, setSection] = useState<AccountSection>('account');
  const [isOnboarding, setOnboarding] = useState(false);
  const { run, busy } = useAction();

  const search = () => {
    const wanted = query.trim();
    if (!wanted) return;
    void run('search', () => searchPatients(wanted), {
      // An open account stays in front, with what is typed into it.
      ok: ({ length }) =>
        patientId && length ? { message: `${length} patient(s) matched: press "Change" to see them.` } : undefined,
      fail: 'Search failed',
      then: (found) => setShown((now) => ({ ...now, matches: found })),
    });
  };

  const pick = (id?: string) => setShown({ matches, patientId: id });
  // Whoever has been found or picked since the account was sent stays in front.
  const openCreated = (id: string) => setShown((now) => (now === shown ? { matches, patientId: id } : now));
  const closeForm = () => {
    setOnboarding(false);
    // Whoever goes on with an open account stays there, too.
    setShown((now) => (now.patientId ? { ...now } : now));
  };

  return (
    <Screen
      title="Assist Patient Accounts"
      subtitle="Setup, phone OTP, NIN oversight & 2-week revisit"
      headerLeft={<BackNav />}
      scroll
      gap="base"
    >
      <SearchCard
        label="Find patient by name, phone, email, or MRN"
        placeholder="Search patient..."
        query={query}
        onType={setQuery}
        isSearching={busy()}
        onSearch={search}
      >
        <Button label="+ Onboard Walk-In" variant="outline" onPress={() => setOnboarding(true)} />
      </SearchCard>
      {patientId ? (
        <PatientAccount
          key={patientId}
          patientId={patientId}
          section={section}
          onSection={setSection}
          onLeave={() => pick()}
        />
      ) : (
        matches.length > 0 && <Matches matches={matches} onPick={pick} />
      )}
      <OnboardSheet visible={isOnboarding} onClose={closeForm} onCreated={openCreated} />
    </Screen>
  );
}

const Matches = ({ matches, onPick }: { matches: AssistedPatientMatch[]; onPick: (id: string) => void }) => (
  <Stack>
    <Caption text={`${matches.length} patient(s) matched`} />
    {matches.map(({ id, name, contact, ninVerified, tier }) => (
      <Card key={id} onPress={() => onPick(id)}>
        <CardHead title={name} caption={contact}>
          <StatusBadge
            label={ninVerified ? 'NIN Verified' : `Tier ${tier}`}
            tone={ninVerified ? 'warning' : 'info'}
            dot={false}
          />
        </CardHead>
      </Card>
    ))}
  </Stack>
);
