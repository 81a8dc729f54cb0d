import { registerRootComponent } from 'expo';

import { Root } from '@/core/app/App';
import { prepareAtLoad } from '@/core/app/startUp';

prepareAtLoad();
registerRootComponent(Root);
