import { commaList } from '@/core/rules/typed';
import { Caption } from '@/ui/Caption';
import { Input } from '@/ui/fields/Input';

interface LabHandoffProps {
  hasOrders: boolean;
  /** None until something is typed. */
  tests?: string;
  onChange: (tests: string) => void;
}

/** Orders can turn up while tests are being typed: those then stay in sight, and are sent. */
export const LabHandoff = ({ hasOrders, tests, onChange }: LabHandoffProps) => (
  <>
    {(!hasOrders || tests !== undefined) && (
      <Input
        label="Test names (comma-separated)"
        placeholder="Malaria parasite, FBC, Widal"
        value={tests ?? ''}
        onChangeText={onChange}
      />
    )}
    {hasOrders &&
      (commaList(tests ?? '').length ? (
        <Caption
          tone="warning"
          role="alert"
          text="This consultation already has lab order(s). The tests above make a new one; clear them to route only the existing."
        />
      ) : (
        <Caption tone="success" text="✓ Existing lab order(s) from this consultation will be routed automatically." />
      ))}
  </>
);
