import { useEffect, useState, type ReactNode } from 'react';

import { sendLogEvent } from '@/core/analytics/eventLog';
import type { MyCarPriceForm } from '@/core/navigation/routeParams';
import { deepComparison } from '@/core/utils';

import { startLookup, type LookupInputs } from './startLookup';
import { view_events } from '../eventDescriptors';
import { MyCarPriceContext } from '../MyCarPriceContext';
import { changeToPriceUnit, priceConverter } from '../prices';
import { dummyData, isForm, missingCarOf } from '../records';
import type { MyCarPriceRecord } from '../types';

/** An input is never cleared: what is missing or empty stays as it is held. Without a change the inputs stay the same object. */
function takeOver(held: LookupInputs, { licensePlate, userName, distance }: Partial<MyCarPriceForm>) {
  const next = {
    plate: licensePlate || held.plate,
    company: userName || held.company,
    mileage: distance ? String(distance).replaceAll(',', '') : held.mileage,
  };
  return deepComparison(next, held) ? held : next;
}

function reportView({ isPrivately }: MyCarPriceForm): void {
  const { eventName, eventData } = (
    isPrivately
      ? view_events['viewMycarPriceResult개인 차량 시세 결과']
      : view_events['viewMycarPriceResult리스 또는 법인 시세 결과']
  ).payload;
  sendLogEvent({ braze: eventName }, { braze: { ...eventData } });
}

type Props = { form: MyCarPriceForm; children: ReactNode };

/** Owns the data of one result screen: the inputs, the grades that they gave, and the grade on show. */
export function MyCarPriceProvider({ form, children }: Props) {
  // Each object of inputs is one lookup.
  const [inputs, setInputs] = useState<LookupInputs>({ plate: '', company: '', mileage: '' });
  const [failure, setFailure] = useState<{ inputs: LookupInputs; missingCar: MyCarPriceRecord }>();
  const [takenForm, setTakenForm] = useState<MyCarPriceForm>();
  const [carGrades, setCarGrades] = useState<MyCarPriceRecord[]>([]);
  const [currentCar, setCurrentCar] = useState(dummyData[0]);

  const fetchData = (changes: Partial<MyCarPriceForm>) => setInputs((held) => takeOver(held, changes));

  if (form !== takenForm) {
    setTakenForm(form);
    if (isForm(form)) fetchData(form);
  }

  useEffect(() => {
    if (isForm(form)) reportView(form);
  }, [form]);

  useEffect(() => {
    const { plate, company, mileage } = inputs;
    if (!plate && !company && !mileage) return;
    return startLookup(inputs, {
      onGrades: (grades) => {
        setCarGrades(grades);
        setCurrentCar(grades[0]!);
      },
      onFailure: () => setFailure({ inputs, missingCar: missingCarOf(plate, mileage) }),
    });
  }, [inputs]);

  const hasFailed = failure?.inputs === inputs && carGrades.length === 0;
  const data = {
    carGrades,
    currentCar: hasFailed ? failure.missingCar : currentCar,
    setCurrentCar,
    priceConverter,
    changeToPriceUnit,
    fetchData,
    lookUpAgain: hasFailed ? () => setInputs({ ...inputs }) : undefined,
  };
  return <MyCarPriceContext value={data}>{children}</MyCarPriceContext>;
}
