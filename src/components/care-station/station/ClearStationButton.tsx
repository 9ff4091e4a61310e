/*
 * Renders a small button that resets the station for the next patient, but only once `mayLeave`
 * has resolved truthy.
 */
import { Button, type ButtonProps } from '@/ui/Button';

import { clearStationForNextPatient } from './clearStation';
import { mayLeave } from './mayLeave';
import { useStation } from './station';

interface ClearStationButtonProps extends Pick<ButtonProps, 'label' | 'variant'> {
  /**
   * Left undefined, it falls back to false, so no end message is sent.
   */
  endTerminal?: boolean;
}

export function ClearStationButton({ endTerminal, ...button }: ClearStationButtonProps) {
  const station = useStation();
  const clear = async () => {
    if (await mayLeave(station, 'clear')) clearStationForNextPatient(station, { endTerminal });
  };
  return <Button {...button} size="sm" onPress={() => void clear()} />;
}
