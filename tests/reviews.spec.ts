/*
 * Reads a long list of reviews and then takes one review through an addition by its writer and a
 * reply by the shop. Expected counts are taken from the store, not written down. Single requests
 * are lost or refused on the way, and the page has to recover without losing text or sending it
 * twice.
 */
import { muchReviewed } from '../mall/areas/review/seed'
import { expect, test } from './mall'
import { loseRequest, refuse } from './network'
import { button, toEnd } from './phone'

const ratings = `/#/pages/goods/ratings/ratings?goodid=${muchReviewed.ID}`

test('reviews are read to the end of the list, by grade, and picture by picture', async ({ page, mall }) => {
  // Rows without a specification aren't counted in the tabs, so they are left out here too.
  const reviews = mall.store.comments.all().filter(row => row.good_id === muchReviewed.ID && row.spec)
  await loseRequest(page, '/findShop_goods')
  await page.goto(ratings)
  await expect(page.getByRole('tab', { name: `全部(${reviews.length})` })).toBeVisible()

  // Set after the first reviews are shown, so it hits the next portion, which scrolling to the end
  // asks for.
  await loseRequest(page, '/user/getCommentList')
  await toEnd(page)
  await button(page, '点此重试').click()
  const cards = page.getByRole('article')
  // The first portion and the one fetched by the retry, ten each.
  await expect(cards).toHaveCount(20)
  await toEnd(page)
  await expect(page.getByText('没有更多了')).toBeVisible()
  await expect(cards).toHaveCount(reviews.length)

  const poor = reviews.filter(({ evaluation_grade }) => evaluation_grade === 1)
  await page.getByRole('tab', { name: `差评(${poor.length})` }).click()
  await expect(cards).toHaveCount(poor.length)
  await page.getByRole('tab', { name: /^好评/ }).click()

  await button(page, '查看图片 2').first().click()
  await expect(page.getByText(/^\d+ \/ \d+$/)).toBeVisible()
  // Going back closes the picture and leaves the list open.
  await page.goBack()
  await expect(page.getByText(/^\d+ \/ \d+$/)).toBeHidden()

  // The item wasn't reached at first.
  await button(page, '店铺').click()
  await expect(page).toHaveURL(/\/pages\/shop\//)
})

test('the writer of a review adds to it and the shop replies', async ({ page, signIn, mall }) => {
  const [review] = mall.store.comments.all().filter(({ self_id }) => self_id === 5)
  const details = `/#/pages/goods/ratings/ratingsmore?id=${review.ID}&goodid=${review.good_id}`
  await signIn('buyer01')
  await page.goto(details)
  await page.getByLabel('追加评价').fill('放了三天还是很甜')
  const chooser = page.waitForEvent('filechooser')
  await button(page, '上传图片').click()
  await (await chooser).setFiles('public/static/video/act.jpg')
  await refuse(page, '/user/createComment', '忙')
  await button(page, '提交').click()
  await expect(page.getByRole('alert')).toHaveText('回复失败(忙)')
  await expect(page.getByLabel('追加评价')).toHaveValue('放了三天还是很甜')
  // What was stored can't be sent once more while it isn't known how the review stands.
  await loseRequest(page, '/user/findCommentList')
  await button(page, '提交').click()
  await button(page, '点此重试').click()
  await expect(page.getByText('1天后追加')).toBeVisible()
  await expect(page.getByLabel('追加评价')).toBeHidden()
  await expect(button(page, '查看图片 1')).toBeVisible()

  await signIn('owner01')
  await page.reload()
  await button(page, '回复').click()
  const sheet = page.getByRole('dialog', { name: '回复评价' })
  await sheet.getByLabel('回复内容').fill('谢谢，明年再来')
  // The button under the review has the same name as the one in the sheet, which comes last.
  await button(page, '回复').last().click()
  await expect(page.getByText('商家回复：')).toBeVisible()
  await expect(button(page, '回复')).toBeHidden()
})
