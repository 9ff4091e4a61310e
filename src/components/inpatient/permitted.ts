import { isRefusal } from '@/core/api/errors';
import type { ReadResult } from '@/core/data/useReading';

/** What may be shown of a chart: the server's no takes it away, its silence doesn't. Charting goes on without a signal. */
export const permitted = <Data>({ data, error }: ReadResult<Data>): Data | undefined =>
  isRefusal(error) ? undefined : data;
