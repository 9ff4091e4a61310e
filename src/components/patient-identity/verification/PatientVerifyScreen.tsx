/*
 * Runs a search and shows what came of it: an error, an empty result, a list of accounts, a
 * challenge or an opened patient. Support staff search a list and open an account by picking it,
 * while other roles get a challenge that must be answered first. The search outcome and the opened
 * patient are separate states. Each new search clears both before it asks the server.
 */
import { useState } from 'react';

import { getErrorMessage } from '@/core/api/errors';
import { useAuthStore } from '@/core/session/authStore';
import { BackNav } from '@/ui/BackNav';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Column, Columns } from '@/ui/Columns';
import { EmptyState } from '@/ui/EmptyState';
import { haptic } from '@/ui/haptic';
import { Screen } from '@/ui/screens/Screen';
import { useAction } from '@/ui/sending/useAction';
import { Stack } from '@/ui/Stack';
import { Subject } from '@/ui/Subject';

import { ChallengeCard } from './ChallengeCard';
import { openChallenge, searchAccounts, type Finding } from './findPatient';
import type { LookedUpPatient } from './lookup';
import { SearchCard } from './SearchCard';
import { TierBadge } from './TierBadge';
import { VerifiedPatient } from './VerifiedPatient';

const SUPPORT_ROLES = ['customer_service', 'cs_admin', 'support'];

/**
 * One value for the whole outcome, always replaced and never merged, so an old error or challenge
 * can't survive beside a new result. An empty object means there is nothing to show.
 */
interface Search extends Finding {
  foundNothing?: boolean;
  error?: string;
}

/** Finds a patient's account, and has the person at the counter prove that it is theirs. */
export function PatientVerifyScreen() {
  // Without a user the role becomes an empty string, which is not listed, so the challenge path
  // applies.
  const isSupport = useAuthStore(({ user }) => SUPPORT_ROLES.includes(user?.role ?? ''));
  const [query, setQuery] = useState('');
  const [{ accounts, challenge, foundNothing, error }, setSearch] = useState<Search>({});
  const [patient, setPatient] = useState<LookedUpPatient>();
  const { run, busy } = useAction();

  // Clearing first takes the previous patient and challenge off the screen while the request is
  // under way. The query is trimmed because a leading space would keep a phone number from being
  // recognised.
  const find = () => {
    setSearch({});
    setPatient(undefined);
    return (isSupport ? searchAccounts : openChallenge)(query.trim());
  };
  const search = () => {
    if (!query.trim()) return;
    void run('search', find, {
      fail: 'Search failed',
      // An empty account list counts as nothing found, just like a missing challenge.
      then: (found) => setSearch({ ...found, foundNothing: !found.challenge && !found.accounts?.length }),
      // Leaves foundNothing unset, so a failed search is never shown as "No patients found".
      otherwise: (failure) => setSearch({ error: getErrorMessage(failure, 'Search failed') }),
    });
  };
  // Drops the answered challenge along with the rest of the search, so closing the patient leads
  // back to an empty column.
  const admit = (verified: LookedUpPatient) => {
    setSearch({});
    setPatient(verified);
  };

  return (
    <Screen title="Verify Patient ID" headerLeft={<BackNav />} scroll>
      <Columns>
        <Column>
          <SearchCard
            label={isSupport ? 'Search patient by name, email, or phone' : 'Find patient by phone, email, or MRN'}
            placeholder="Search..."
            query={query}
            onType={setQuery}
            isSearching={busy()}
            onSearch={search}
          />
        </Column>
        <Column>
          {!!error && (
            <EmptyState title="Couldn't search patients" description={error} actionLabel="Retry" onAction={search} />
          )}
          {foundNothing && (
            <EmptyState emoji="🔍" title="No patients found" description="Try a different search term" />
          )}
          {!patient && !!accounts?.length && <Accounts accounts={accounts} onPick={setPatient} />}
          {challenge && <ChallengeCard key={challenge.challengeId} challenge={challenge} onVerified={admit} />}
          {patient && (
            <Subject name={patient.name}>
              <VerifiedPatient
                key={patient.userId}
                patient={patient}
                onChange={setPatient}
                onDone={() => setPatient(undefined)}
              />
            </Subject>
          )}
        </Column>
      </Columns>
    </Screen>
  );
}

/**
 * Picking sets the patient but leaves the accounts in the search state. The screen hides the list
 * while a patient is open and shows it again when that patient is closed, without a new request.
 */
function Accounts({ accounts, onPick }: { accounts: LookedUpPatient[]; onPick: (patient: LookedUpPatient) => void }) {
  const pick = (patient: LookedUpPatient) => {
    haptic.select();
    onPick(patient);
  };
  return (
    <Stack>
      <Caption text={`${accounts.length} patient(s) found`} />
      {accounts.map((account) => (
        <Card key={account.userId} onPress={() => pick(account)}>
          <CardHead title={account.name || 'Patient'} caption={account.email}>
            <TierBadge tier={account.verificationTier} />
          </CardHead>
        </Card>
      ))}
    </Stack>
  );
}
