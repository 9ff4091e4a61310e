import type { ReactNode } from 'react';

import { Button } from '@/ui/Button';
import { Row } from '@/ui/Row';

interface StepperProps {
  /** Of what, for who listens. */
  name: string;
  value: number;
  max: number;
  onChange: (value: number) => void;
  /** Shows the value, between the two buttons. */
  children: ReactNode;
}

export const Stepper = ({ name, value, max, onChange, children }: StepperProps) => (
  <Row gap="md" grow>
    <Button
      label="−"
      accessibilityLabel={`Less ${name}`}
      variant="outline"
      fullWidth={false}
      repeats
      disabled={value <= 0}
      onPress={() => onChange(Math.max(0, value - 1))}
    />
    {children}
    <Button
      label="+"
      accessibilityLabel={`More ${name}`}
      variant="outline"
      fullWidth={false}
      repeats
      disabled={value >= max}
      onPress={() => onChange(Math.min(max, value + 1))}
    />
  </Row>
);
