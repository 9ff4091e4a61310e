import { useState } from 'react';

import { Column, Columns } from '@/ui/Columns';
import { EmptyState } from '@/ui/EmptyState';
import { Choices } from '@/ui/fields/Choices';
import { Notice } from '@/ui/Notice';
import { useOpenRow } from '@/ui/sending/useOpenRow';

import { RefreshedList } from '../admission/RefreshedList';
import type { Chart } from '../admission/useChart';
import { InpatientLabResultSheet } from './InpatientLabResultSheet';
import { OrderCard } from './OrderCard';
import { OrderForm } from './OrderForm';

const NO_ORDERS = {
  emoji: '📋',
  title: 'No inpatient orders',
  description: 'A successful refresh confirmed that this admission has no non-medication orders.',
};

export function OrdersTab({ chart }: { chart: Chart }) {
  const [filter, setFilter] = useState('all');
  const orders = chart.orders.data ?? [];
  const shown = orders.filter(({ type }) => filter === 'all' || type === filter);
  const { row: opened, open, close } = useOpenRow(orders);
  const labCount = orders.filter(({ lab }) => lab).length;
  const filters = [
    { value: 'all', label: 'All Orders' },
    { value: 'lab', label: labCount ? `Labs & Results (${labCount})` : 'Labs & Results' },
    { value: 'nursing', label: 'Nursing' },
    { value: 'imaging', label: 'Imaging' },
  ];
  return (
    <Columns>
      <OrderForm chart={chart} />
      <Column>
        {chart.admission?.isDischarged && (
          <Notice
            tone="info"
            text="This admission is read-only"
            note="Existing orders remain visible, but discharged admissions cannot receive new orders."
          />
        )}
        <RefreshedList
          title="Inpatient orders"
          of={chart.orders}
          empty={NO_ORDERS}
          keepsError
          filter={<Choices label="Show" hideLabel options={filters} value={filter} onChange={setFilter} />}
        >
          {!shown.length && (
            <EmptyState
              emoji="🔬"
              title={`No ${filter === 'lab' ? 'laboratory' : filter} orders`}
              description={`There are currently no ${filter} orders matching this filter.`}
              fill={false}
            />
          )}
          {shown.map((order) => (
            <OrderCard key={order.id} order={order} onOpen={open} />
          ))}
        </RefreshedList>
      </Column>
      {opened?.lab && (
        <InpatientLabResultSheet key={opened.id} chart={chart} order={opened} lab={opened.lab} onClose={close} />
      )}
    </Columns>
  );
}
