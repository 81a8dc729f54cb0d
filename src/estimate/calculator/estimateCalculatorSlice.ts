import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import { BUY_TYPES_ENG, RENT_AGE_TYPE, type FinancedBuyType } from './buyTypeTables';
import type {
  BuyRequestPrepare,
  BuyTypeCondition,
  CalculatorCarOption,
  CarDurationTable,
  CashBenefitItem,
  InstallmentBenefitItem,
} from './types';

export type EstimateCalculatorState = {
  selectedCarBrand: string;
  selectedIdCarGrade: number;
  selectedCarPrice: number;
  /** For an imported car, the discount with the brand's own finance product. */
  selectedCarDiscount: number;
  selectedCarDuration: CarDurationTable | null;
  isSelectedCarDurationLoading: boolean;
  /** In the order in which they were chosen. */
  selectedOptions: CalculatorCarOption[];
  cashBenefitList: CashBenefitItem[];
  installmentBenefiltList: InstallmentBenefitItem[];
  isImported: boolean;
  /** The instalment result shows the offer of the brand's own finance company. */
  isJasa: boolean;
  totalOptionPrice: number;
  advertise: BuyTypeCondition;
  installment: BuyTypeCondition;
  lease: BuyTypeCondition;
  rent: Required<BuyTypeCondition>;
  /** Whether the car is offered for rent and lease is not known. */
  hasCarDurationFailed: boolean;
};

const USUAL_CONDITION = { duration: 48, prepaid: 30 };

const initialState: EstimateCalculatorState = {
  selectedCarBrand: '',
  selectedIdCarGrade: 0,
  selectedCarPrice: 0,
  selectedCarDiscount: 0,
  selectedCarDuration: null,
  isSelectedCarDurationLoading: false,
  selectedOptions: [],
  cashBenefitList: [],
  installmentBenefiltList: [],
  isImported: false,
  isJasa: false,
  totalOptionPrice: 0,
  advertise: USUAL_CONDITION,
  installment: USUAL_CONDITION,
  lease: USUAL_CONDITION,
  rent: { ...USUAL_CONDITION, age: RENT_AGE_TYPE.standard },
  hasCarDurationFailed: false,
};

type CarInfo = { carBrand: string; idCarGrade: number; price: number; discount: number; isImported: boolean };

type OptionChoice = {
  idCarGradeOption: number;
  isSelect: boolean;
  price: number;
  carGradeOption: CalculatorCarOption;
};

type ConditionChange = Partial<BuyTypeCondition> & { buyType: FinancedBuyType };

const storeDurations =
  (hasFailed: boolean) =>
  (state: EstimateCalculatorState, { payload }: PayloadAction<CarDurationTable>): void => {
    state.selectedCarDuration = payload;
    state.isSelectedCarDurationLoading = false;
    state.hasCarDurationFailed = hasFailed;
  };

/** The car being priced. The conditions outlast the calculator's screen, and the consultation reads them. */
export const estimateCalculatorSlice = createSlice({
  name: 'EstimateCalculator',
  initialState,
  reducers: {
    handleCarDurationLoadAction: (state, _: PayloadAction<Pick<BuyRequestPrepare, 'id_cargrade'>>) => {
      state.isSelectedCarDurationLoading = true;
      state.hasCarDurationFailed = false;
    },
    handleCarDurationSuccessAction: storeDurations(false),
    handleCarDurationFailureAction: storeDurations(true),
    handleSetCarInfoAction: (state, { payload }: PayloadAction<CarInfo>) => {
      state.selectedCarBrand = payload.carBrand;
      state.selectedIdCarGrade = payload.idCarGrade;
      state.selectedCarPrice = payload.price;
      state.selectedCarDiscount = payload.discount;
      state.isImported = payload.isImported;
    },
    handleSelectOptionAction: (state, { payload }: PayloadAction<OptionChoice>) => {
      const { idCarGradeOption, isSelect, price, carGradeOption } = payload;
      const position = state.selectedOptions.findIndex((one) => one.id_cargrade_option === idCarGradeOption);
      if (isSelect && position < 0) {
        state.selectedOptions.push(carGradeOption);
        state.totalOptionPrice += price;
      } else if (!isSelect && position >= 0) {
        state.selectedOptions.splice(position, 1);
        state.totalOptionPrice -= price;
      }
    },
    handleBuyConditionAction: (state, { payload }: PayloadAction<ConditionChange>) => {
      const { buyType, duration, prepaid, age } = payload;
      const condition = state[BUY_TYPES_ENG[buyType]];
      if (duration) condition.duration = duration;
      if (prepaid !== undefined) condition.prepaid = prepaid;
      if (age) state.rent.age = age;
    },
    handleIsJasaSetAction: (state, { payload }: PayloadAction<boolean>) => {
      state.isJasa = payload;
    },
    initiateSelectedOptionsAction: (state) => {
      state.selectedOptions = [];
      state.totalOptionPrice = 0;
    },
    handleCashBenefitListAction: (state, { payload }: PayloadAction<CashBenefitItem[]>) => {
      state.cashBenefitList = payload;
    },
    handleInstallmentBenefitListAction: (state, { payload }: PayloadAction<InstallmentBenefitItem[]>) => {
      state.installmentBenefiltList = payload;
    },
    /** A calculator that another one has covered is in front again. */
    handleCalculatorReturnAction: (_, { payload }: PayloadAction<EstimateCalculatorState>) => payload,
  },
});

export const {
  handleCarDurationLoadAction,
  handleCarDurationSuccessAction,
  handleCarDurationFailureAction,
  handleSetCarInfoAction,
  handleSelectOptionAction,
  handleBuyConditionAction,
  handleIsJasaSetAction,
  initiateSelectedOptionsAction,
  handleCashBenefitListAction,
  handleInstallmentBenefitListAction,
  handleCalculatorReturnAction,
} = estimateCalculatorSlice.actions;

export const totalPriceOf = (state: EstimateCalculatorState) =>
  state.selectedCarPrice + state.totalOptionPrice - state.selectedCarDiscount;

export const optionIdsOf = ({ selectedOptions }: EstimateCalculatorState) =>
  selectedOptions.map((option) => option.id_cargrade_option).join(',');
