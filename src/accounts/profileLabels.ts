/** The label for each number of cars that a member has bought, starting with 0. The server stores -1 in place of 0. */
export const BUY_COUNT: readonly string[] = ['없음', '1번', '2번', '3번', '4번 이상'];

export const GENDER = { male: '남성', female: '여성', other: '기타' } as const;

export type Gender = keyof typeof GENDER;

/** The regions of Korea: the names that the server stores, and the short names that the forms show. */
export const RESIDENCE_LIST: Readonly<Record<string, string>> = {
  서울특별시: '서울',
  부산광역시: '부산',
  대구광역시: '대구',
  인천광역시: '인천',
  광주광역시: '광주',
  대전광역시: '대전',
  울산광역시: '울산',
  세종특별자치시: '세종',
  경기도: '경기',
  강원도: '강원',
  충청북도: '충북',
  충청남도: '충남',
  전라북도: '전북',
  전라남도: '전남',
  경상북도: '경북',
  경상남도: '경남',
  제주특별자치도: '제주',
};
