import { Notice } from '@/ui/Notice';

export const ReplayWarning = () => (
  <Notice
    tone="warning"
    text="Previously scanned code"
    note="This token has already been resolved. A repeat scan may be legitimate, but stop and confirm the physical item, patient context, and workflow before continuing."
  />
);
