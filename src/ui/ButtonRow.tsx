import { Button, type ButtonProps } from './Button';
import { Row } from './Row';

export type RowButton = Pick<ButtonProps, 'onPress' | 'variant' | 'loading' | 'disabled'> & { label: string };

/** Small buttons in lines, outlined unless they say otherwise. One that doesn't apply is `false`; none take no room. */
export function ButtonRow({ buttons, disabled }: { buttons: readonly (RowButton | false)[]; disabled?: boolean }) {
  const shown = buttons.filter((button) => button !== false);
  if (!shown.length) return null;
  return (
    <Row wrap>
      {shown.map((button) => (
        <Button key={button.label} variant="outline" size="sm" fullWidth={false} disabled={disabled} {...button} />
      ))}
    </Row>
  );
}
