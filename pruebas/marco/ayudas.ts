import type { Page } from 'playwright-core';
import { hacerPase } from '../../plataforma/nube/comun.ts';
import type { Nube } from '../../plataforma/nube/index.ts';

/** Como quien no usa el ratón: Tab, Tab y espacio en cada documento, y Enter al final. */
export async function aceptarDocumentos(pagina: Page): Promise<void> {
  const pantalla = pagina.locator('.legal-capa');
  await pantalla.waitFor();
  // Los documentos salen antes que la tienda: lo que se apriete al aceptarlos no tendría quién lo oiga.
  await pagina.locator('html:not([data-arranque]) .page').waitFor();
  const teclear = async (...teclas: string[]) => {
    for (const tecla of teclas) await pagina.keyboard.press(tecla);
  };
  const documentos = await pagina.locator('.legal-documento').count();
  for (let i = 0; i < documentos; i++) await teclear('Tab', 'Tab', 'Space');
  await teclear('Tab', 'Tab', 'Enter');
  await pantalla.waitFor({ state: 'detached' });
}

/** Pone contraseña a la tienda, como si el dueño lo hubiera hecho en otra computadora. Da su sesión. */
export async function protegerTienda(nube: Nube, tiendaId: string, contrasena: string): Promise<unknown> {
  const datos = { nombre: 'Lupita Morales', rol: 'dueno', correo: 'lupita@tienda.mx', contrasena };
  return (await pedirAcceso(nube, tiendaId, 'crear', datos)).sesion;
}

/** Da de alta a alguien que atiende, con la sesión del dueño. Contesta su id. */
export async function agregarEmpleado(
  nube: Nube,
  tiendaId: string,
  { sesion, nombre, contrasena }: { sesion: unknown; nombre: string; contrasena: string },
): Promise<string> {
  const { acceso } = await pedirAcceso(nube, tiendaId, 'crear', { sesion, nombre, rol: 'empleado' });
  await pedirAcceso(nube, tiendaId, 'fijarContrasena', { sesion, accesoId: acceso.id, contrasena });
  return acceso.id;
}

async function pedirAcceso({ puertos }: Nube, tiendaId: string, accion: string, datos: object) {
  const pase = hacerPase({ sub: 'trastienda', tiendaId });
  const respuesta = await fetch(`http://127.0.0.1:${puertos.funciones}/tarvi-local/us-central1/accesos`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json', Authorization: `Bearer ${pase}` },
    body: JSON.stringify({ data: { accion, datos } }),
  });
  if (!respuesta.ok) throw new Error(await respuesta.text());
  return (await respuesta.json()).result;
}
