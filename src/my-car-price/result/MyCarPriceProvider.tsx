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
  const [miss, setMiss] = useState<{ inputs: LookupInputs; reason: 'none' | 'failed' }>();
  const [takenForm, setTakenForm] = useState<MyCarPriceForm>();
  const [carGrades, setCarGrades] = useState<MyCarPriceRecord[]>([]);
  const [currentCar, setCurrentCar] = useState(dummyData[0]);

  const fetchData = (changes: Partial<MyCarPriceForm>) =>
    setInputs((held) => {
      const next = takeOver(held, changes);
      // The same inputs again are another try, if they have found nothing.
      return next === miss?.inputs ? { ...next } : next;
    });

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
      onNone: () => setMiss({ inputs, reason: 'none' }),
      onFailure: () => setMiss({ inputs, reason: 'failed' }),
    });
  }, [inputs]);

  const missed = miss?.inputs === inputs ? miss.reason : 'loading';
  const priceState = carGrades.length > 0 ? 'known' : missed;
  const isMissing = priceState === 'none' || priceState === 'failed';
  const data = {
    carGrades,
    currentCar: isMissing ? missingCarOf(inputs.plate, inputs.mileage) : currentCar,
    setCurrentCar,
    priceConverter,
    changeToPriceUnit,
    fetchData,
    priceState,
    lookUpAgain: () => setInputs({ ...inputs }),
  } as const;
  return <MyCarPriceContext value={data}>{children}</MyCarPriceContext>;
}
