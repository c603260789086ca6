// What every window draws with from its start. The other libraries are published where they are loaded.
import { draggable, dropTargetForElements } from '@atlaskit/pragmatic-drag-and-drop/adapter/element-adapter';
import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { publishSharedInstance } from './getSharedInstance';

publishSharedInstance('uiRuntime', { useCallback, useEffect, useMemo, useRef, useState });
publishSharedInstance('dragAndDrop', { draggable, dropTargetForElements });
