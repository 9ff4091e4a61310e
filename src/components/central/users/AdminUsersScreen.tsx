import { useState } from 'react';

import { HeaderActions } from '@/components/shell/header/HeaderActions';
import { dots, titleCase } from '@/core/rules/words';
import { BackNav } from '@/ui/BackNav';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { SearchBar } from '@/ui/fields/SearchBar';
import { haptic } from '@/ui/haptic';
import { ListState } from '@/ui/lists/ListState';
import { Screen } from '@/ui/screens/Screen';
import { useOpenRow } from '@/ui/sending/useOpenRow';
import { StatusBadge } from '@/ui/StatusBadge';
import { useErrorToast } from '@/ui/useErrorToast';

import { useLookup } from '../useLookup';
import { searchUsers } from './users';
import { UserSheet } from './UserSheet';

/** Finds any account, to act on it during an incident. */
export function AdminUsersScreen() {
  const [query, setQuery] = useState('');
  const { asked, found, lookUp } = useLookup(searchUsers, '', 'Search failed');
  const { row: selected, open, close } = useOpenRow(found.data);
  useErrorToast(found);

  const search = async () => {
    if (query.trim()) lookUp(query.trim());
  };
  const select = (id: string) => {
    haptic.select();
    open(id);
  };
  const showStatus = (status: string) =>
    found.update((users) => users.map((user) => (user.id === selected?.id ? { ...user, status } : user)));

  return (
    <Screen
      scroll
      gap="md"
      title="User lookup"
      subtitle="Incident response"
      headerLeft={<BackNav />}
      headerRight={<HeaderActions />}
    >
      <SearchBar
        placeholder="Search by name, email or facility"
        value={query}
        onChangeText={setQuery}
        onSubmit={search}
      />
      <Button
        label="Search"
        disabled={!query.trim()}
        loading={found.loading && query.trim() === asked}
        onPress={search}
      />
      <ListState
        of={{ ...found, refresh: search }}
        isEmpty={!found.data?.length}
        idle={
          asked === undefined && {
            emoji: '🛟',
            title: 'Find a user',
            description: 'Search to suspend, reactivate, force-logout or reset a password.',
          }
        }
        empty={{ emoji: '🔍', title: 'No users found', description: 'Try a different name or email.' }}
      >
        {found.data?.map(({ id, name, email, role, status }) => (
          <Card key={id} onPress={() => select(id)}>
            <CardHead title={name} caption={dots(email, titleCase(role))}>
              {!!status && <StatusBadge status={status} />}
            </CardHead>
          </Card>
        ))}
      </ListState>
      {selected && (
        <UserSheet
          key={selected.id}
          account={selected}
          onStatus={showStatus}
          // Nobody waits for it: whoever suspends an intruder ends their sessions next.
          refresh={() => void found.refresh()}
          onClose={close}
        />
      )}
    </Screen>
  );
}
