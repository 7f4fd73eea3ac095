/*
 * Two journeys against the sandbox platform, followed through what people see on their phones. In
 * one, a refused application leaves the approver's home page and reaches the traveller's messages;
 * in the other, two orders without a kind of trip are given one. Both tests take their people from
 * meet() and add the data before a phone opens, so that the pages find it when they load.
 */
import { expect, test } from 'vitest'
import { decision } from '../sandbox/test-client'
import { usePhone } from './phone'
import { demandFaults, onTop, sees, tap } from './steps'

const phone = usePhone('terse')

test('a decision waits on the home page; whoever asked for it reads how it ended', async () => {
  const { phoneOf, clientOf, add } = phone.meet()
  const { applications } = await add({
    applications: [{ state: 2, reason: '渠道会谈' }],
    announcements: [
      { announcementTitle: '旧活动', announcementUrl: 'javascript:alert(1)', announcementUrlType: 2 },
      {
        announcementTitle: '差标调整',
        announcementUrl: '/src/pages/package-common/trip-standar/trip-standar',
      },
      { announcementTitle: '您的一年', announcementUrl: 'mobileh5/report/userreport2023' },
    ],
  })

  const approver = await phoneOf('wangjianye')
  await tap(approver, '李岚出差申请')
  await sees(approver, '渠道会谈')
  const client = await clientOf('wangjianye')
  // A client sends the decision beside the page, so the approver's home page has to find out by
  // itself. The application must be gone from it after going back.
  const rejection = { billId: applications[0]!.id, billTypeID: '10001', aprvUser: '2002', state: 2 }
  await client.post('/travel/travelApply/aprvBill', decision({ ...rejection, reason: '改为线上' }))
  await approver.goBack()
  await approver.getByText('李岚出差申请').waitFor({ state: 'detached' })

  const traveller = await phoneOf('lilan')
  await traveller.getByRole('button', { name: /有新内容.*消息/ }).tap()
  await sees(traveller, '已被驳回：改为线上')
  await traveller.getByRole('tab', { name: '公告' }).tap()
  // This waits for the notices to be there; otherwise the count of zero below could simply mean
  // that nothing has loaded yet.
  await sees(traveller, '旧活动')
  // Only what leads somewhere can be tapped.
  expect(await onTop(traveller).getByRole('button', { name: '旧活动' }).count()).toBe(0)
  await traveller.getByRole('button', { name: '差标调整' }).tap()
  await sees(traveller, '我的差标')
  await traveller.goBack()
  // This web page knows people by their session.
  await traveller.getByRole('button', { name: '您的一年' }).tap()
  await traveller.frameLocator('iframe').getByText('李岚的一年').waitFor()
  await tap(traveller, '返回')
  await traveller.getByRole('tab', { name: '通知' }).tap()
  await sees(traveller, '已被驳回：改为线上')
})

test('whoever books without an application names the kind of trip later', async () => {
  const { phoneOf, add } = phone.meet()
  const untyped = { userId: '2003', travelTypeId: '', travelType: '' }
  await add({
    orders: [
      { ...untyped, aCityName: '天津' },
      { ...untyped, aCityName: '上海' },
    ],
  })
  const page = await phoneOf('zhouqing')
  await page.getByText('未选择出差类别订单').tap()
  const choose = async (city: string) => {
    await page.getByText(`北京 → ${city}`).last().tap()
    await onTop(page).getByRole('radio', { name: '项目实施' }).tap()
    await tap(page, '确定')
  }
  await choose('天津')
  await sees(page, '修改成功')
  // The platform takes it, but nobody hears of that.
  await demandFaults(page, { kind: 'lostAnswer', path: 'updateOrderTravelType' })
  // With its answer lost, the second change ends in another message than the first. The reminder
  // must still go, as both orders now have their kind.
  await choose('上海')
  await sees(page, '操作成功')
  await page.getByText('未选择出差类别订单').waitFor({ state: 'detached' })
})
