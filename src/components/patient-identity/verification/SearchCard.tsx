import type { ReactNode } from 'react';

import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Input } from '@/ui/fields/Input';
import { Row } from '@/ui/Row';

interface SearchCardProps {
  label: string;
  placeholder: string;
  /** Held by the screen, which can ask again after a failure. */
  query: string;
  onType: (query: string) => void;
  isSearching: boolean;
  onSearch: () => void;
  /** Another button beside "Search". */
  children?: ReactNode;
}

/** Searches on a press, never while typing: a lookup may send the patient an SMS. */
export const SearchCard = ({ query, onType, isSearching, onSearch, children, ...words }: SearchCardProps) => (
  <Card gap="md">
    <Input
      {...words}
      value={query}
      onChangeText={onType}
      onSubmitEditing={onSearch}
      returnKeyType="search"
      autoCapitalize="none"
      autoCorrect={false}
    />
    <Row equal={190}>
      <Button label={isSearching ? 'Searching...' : 'Search'} disabled={isSearching} onPress={onSearch} />
      {children}
    </Row>
  </Card>
);
