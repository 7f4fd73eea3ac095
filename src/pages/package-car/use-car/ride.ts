/*
 * Holds what is asked before a ride in a supplier's car and keeps the answers in step with each
 * other. The application decides the rest: one for a car brings a rule, one for a trip needs a
 * scene, and either of these says whether car models are asked for. `rideRows` shows the questions
 * and its choosers write the answers into the same form, while `allowanceOf` works out what a
 * scene still lets the rider spend.
 */
import type { Traveller } from '@/api/records/application'
import type { CarApply, CarOrder, CarRule, CarScene } from '@/api/records/car'
import type { Id } from '@/api/records/common'
import { codeIs } from '@/api/result'
import type { FormRow } from '@/components/form/rows'
import { getLan, textsOf } from '@/locales'
import { pick } from '@/platform/pick'
import { ruleOf } from '@/utils/car-rules'
import { applyType } from '@/utils/common'
import { isEmpty, looseEqual } from '@/utils/commonUtil'
import { refuse } from '@/utils/gates/gate'
import { accSub, sumOf } from '@/utils/money'

/** What is asked before somebody gets into a supplier's car. */
export interface RideForm {
  application?: CarApply
  rider?: Traveller
  scene?: CarScene
  /**
   * The names of the chosen models as one text for display; `modelIds` holds the same choice as
   * ids, and the two are set together.
   */
  models: string
  modelIds: Id[]
  /** Of the company. */
  scenes: CarScene[]
  rules: CarRule[]
}

export const isForCar = ({ application }: Pick<RideForm, 'application'>): boolean =>
  codeIs(application?.applyType, applyType.car)
/**
 * The application is tested as well, because before one is chosen a ride is neither for a car nor
 * for a trip.
 */
const isForTrip = (form: Pick<RideForm, 'application'>): boolean => !!form.application && !isForCar(form)

export const ruleOfRide = (form: RideForm): CarRule | undefined =>
  isForCar(form) ? ruleOf(form.application!, form.rules) : undefined

/**
 * A trip asks its scene, a car application its rule. While that scene or rule is still unknown, no
 * models are asked for.
 */
const areModelsAsked = (form: RideForm): boolean =>
  codeIs((isForTrip(form) ? form.scene : ruleOfRide(form))?.isSelCarType, 1)

/** Those that were chosen for another scene don't count where nobody is asked for them. */
export const modelsOfRide = (form: RideForm): Id[] => (areModelsAsked(form) ? form.modelIds : [])

/**
 * With two or more scenes nothing is chosen in advance, so the person has to decide.
 */
const onlySceneOf = ({ application, scenes }: Pick<RideForm, 'application' | 'scenes'>) =>
  isForTrip({ application }) && scenes.length === 1 ? scenes[0] : undefined

/** They may come later than the application. */
export function learnScenes(form: RideForm, scenes: CarScene[]): void {
  // The scenes must be stored first, since `onlySceneOf` reads them from the form. A scene that
  // was already chosen is kept.
  form.scenes = scenes
  form.scene ??= onlySceneOf(form)
}

/** With the application come its only traveller and the only scene; whatever was chosen for another one goes. */
export function takeApplication(form: RideForm, application: CarApply, riderId?: Id): void {
  const { travelApplyUsers: riders = [] } = application
  // The traveller with `riderId` comes first, then a sole traveller. With several travellers and
  // no match the rider becomes undefined, and since `Object.assign` copies undefined too, the
  // rider of the former application doesn't linger.
  Object.assign(form, {
    application,
    rider:
      riders.find(({ userId }) => looseEqual(userId, riderId)) ??
      (riders.length === 1 ? riders[0] : undefined),
    scene: onlySceneOf({ application, scenes: form.scenes }),
    models: '',
    modelIds: [],
  })
}

async function chooseRider(form: RideForm): Promise<void> {
  const { application, rider } = form
  // The travellers to choose from belong to an application, so without one the person is told to
  // select it first.
  if (!application) return void refuse({ text: getLan('book_train.selectApplyTip') })
  const chosen = await pick<Traveller[]>('/src/pages/package-common/passenger-select/passenger-select', {
    source: '',
    orderType: 'useCar',
    canSelectMaxCount: 1,
    travelApplyId: application.id,
    state: application.state,
    passengers: rider ? [rider] : [],
  })
  // No answer or an empty list leaves the former rider in place.
  if (chosen?.[0]) form.rider = chosen[0]
}

async function chooseScene(form: RideForm): Promise<void> {
  const scene = await pick<CarScene>('/src/components/use-car-scene/use-car-scene', {
    scenarioId: form.scene?.scenarioId,
  })
  if (scene) form.scene = scene
}

async function chooseModels(form: RideForm): Promise<void> {
  const chosen = await pick<{ selectUseCarType: string; selectUseCarTypeId: Id[] }>(
    '/src/pages/package-travel/select-car-type/select-car-type',
    { selectUseCarType: form.models, selectUseCarTypeId: form.modelIds },
  )
  // Text and ids are replaced in one go; replacing just one would show other models than those
  // that are ordered.
  if (chosen) Object.assign(form, { models: chosen.selectUseCarType, modelIds: chosen.selectUseCarTypeId })
}

const text = textsOf('travel_apply')

/**
 * Which rows appear follows from the application: the scene belongs to trips, the models to a
 * scene or rule that asks for them. The application's own row has no chooser here, so its value
 * has to come through `takeApplication`.
 */
export const rideRows: readonly FormRow<RideForm>[] = [
  {
    name: 'application',
    label: (form) => getLan(isForCar(form) ? 'carApply.navBarTitle' : 'travel_apply.navBarTitle'),
    isRequired: true,
    missing: () => getLan('pleaseSelectApply'),
    text: ({ application }) => application?.reason ?? '',
  },
  {
    name: 'rider',
    label: () => text('passenger'),
    isRequired: true,
    missing: () => text('tipsMessage.travelApplyUsersTips'),
    text: ({ rider }) => rider?.userCnName ?? '',
    choose: chooseRider,
  },
  {
    name: 'scene',
    label: () => text('carScene.sceneName'),
    isShown: isForTrip,
    isRequired: true,
    missing: () => text('carScene.pleaseSelect'),
    text: ({ scene }) => scene?.scenarioName ?? '',
    choose: chooseScene,
  },
  {
    name: 'models',
    label: () => getLan('carApply.carModelSelection.title'),
    isShown: areModelsAsked,
    isRequired: true,
    missing: () => getLan('carApply.carModelSelection.selectTip'),
    text: ({ models }) => models,
    choose: chooseModels,
  },
]

/** What a scene lets its rider spend under one application, and what is left of it. Undefined: as much as it takes. */
export function allowanceOf(
  { rider, scene }: Pick<RideForm, 'rider' | 'scene'>,
  rides: readonly CarOrder[],
): { left?: number; single?: number; used: number } | undefined {
  if (!rider || !scene) return undefined
  // Only rides of this rider under this scene count. Ids are compared loosely, as they may be
  // numbers in one record and texts in another.
  const counted = rides.filter(
    ({ passengerId, orderServiceType }) =>
      looseEqual(passengerId, rider.userId) && looseEqual(orderServiceType, scene.scenarioId),
  )
  const used = sumOf(counted.map(({ totalFee }) => totalFee))
  const { travelVehicleUsageLimit: all, singleTransactionLimit: single } = scene
  // With a limit of 500 and rides of 120 and 80, `used` is 200 and `left` 300. A limit that is
  // empty leaves its field undefined, which means unlimited and not zero, and `used` is reported
  // either way. `left` can fall below zero once more was spent than allowed.
  return {
    left: isEmpty(all) ? undefined : accSub(all, used),
    single: isEmpty(single) ? undefined : Number(single),
    used,
  }
}
